import { VipTemplateInfo } from '../../src/data/templates/VipTemplateList'
import { items } from '../content/ids'
import type { Gift } from './Inventory'
import type { Role } from './Role'
import { rowsOf } from './rows'

/** What a VIP level makes more of, in percent, and how much harder a pet strikes; the others are properties. */
const Privilege = { copper: 1, experience: 2, honour: 3, petAttack: 7 } as const

/** What his VIP level says of it. */
export function privilegeOf({ self }: Role, kind: keyof typeof Privilege) {
  const level = rowsOf(VipTemplateInfo).find(row => row.level === self.vipLevel)
  return level?.show.find(([number]) => number === Privilege[kind])?.[1] ?? 0
}

/** What somebody gains, with what his VIP level adds. */
export function withPrivilege(role: Role, kind: 'copper' | 'experience' | 'honour', amount: number) {
  return Math.round((amount * (100 + privilegeOf(role, kind))) / 100)
}

/** What he has won among others, where the share of honour counts: how much of each thing. */
export function honoured(role: Role, awards: readonly (readonly number[])[]): Gift[] {
  return awards.map(([id = 0, count = 0]) => [
    id,
    id === items.honour ? withPrivilege(role, 'honour', count) : count,
  ])
}
