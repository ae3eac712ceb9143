import { CommonStaticType } from '../../src/data/CommonStaticType'
import type { StyleList } from '../../src/render/CharacterInfo'
import { items } from '../content/ids'
import type { Club } from './clubs'
import { onFoot } from './onFoot'

const { style_Weapon, style_Wind } = CommonStaticType

/** Of leaders who exist only in the lists of old clubs, by career. */
const looks: Readonly<Record<number, StyleList>> = {
  1: { [style_Weapon]: items.flameSword, [style_Wind]: 4 },
  2: { [style_Weapon]: items.phoenixFan, [style_Wind]: 4 },
}

/** How he stands for his club in the rankings. */
export function describeLeader({ master: { person }, world }: Club) {
  const self = world.roles.get(person.id)?.self
  const career = self?.career ?? 1 + (person.id % 2)
  return { nick: person.self.nick, career, styles: onFoot(self?.styles ?? looks[career]!) }
}
