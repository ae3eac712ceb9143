import { VipTemplateInfo } from '../../src/data/templates/VipTemplateList'
import { items } from '../content/ids'
import type { Gift } from './Inventory'
import type { Role } from './Role'
import { rowsOf } from './rows'

/**
 * The numbers of the VIP privileges that the server applies itself: percentages, except for the attack that the pet
 * gains. The other privileges are ordinary properties.
 */
const Privilege = { copper: 1, experience: 2, honour: 3, petAttack: 7 } as const

/**
 * The value of a privilege at the role's VIP level, or 0: points of attack for the pet, a percentage for the others.
 */
export function privilegeOf({ self }: Role, kind: keyof typeof Privilege) {
  const level = rowsOf(VipTemplateInfo).find(row => row.level === self.vipLevel)
  return level?.show.find(([number]) => number === Privilege[kind])?.[1] ?? 0
}

/** An amount with the bonus of the VIP level. */
export function withPrivilege(role: Role, kind: 'copper' | 'experience' | 'honour', amount: number) {
  return Math.round((amount * (100 + privilegeOf(role, kind))) / 100)
}

/** Adds the VIP bonus to the honour among these rewards. */
export function withHonourBonus(role: Role, awards: readonly (readonly number[])[]): Gift[] {
  return awards.map(([id = 0, count = 0]) => [
    id,
    id === items.honour ? withPrivilege(role, 'honour', count) : count,
  ])
}
