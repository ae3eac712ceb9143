import { CommonStaticType } from '../../src/data/CommonStaticType'
import type { StyleList } from '../../src/render/CharacterInfo'
import { items } from '../content/ids'
import type { Club } from './clubs'
import { withoutMount } from './withoutMount'

const { style_Weapon, style_Wind } = CommonStaticType

/** The outfits of leaders without a role, by career. They lead clubs that the server has created. */
const outfitByCareer: Readonly<Record<number, StyleList>> = {
  1: { [style_Weapon]: items.flameSword, [style_Wind]: 4 },
  2: { [style_Weapon]: items.phoenixFan, [style_Wind]: 4 },
}

/** The leader as the club ranking shows him. */
export function describeLeader({ leader: { person }, world }: Club) {
  const self = world.roles.get(person.id)?.self
  const career = self?.career ?? 1 + (person.id % 2)
  return { nick: person.self.nick, career, styles: withoutMount(self?.styles ?? outfitByCareer[career]!) }
}
