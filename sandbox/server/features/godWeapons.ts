import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { GodWeaponRecord } from '../../../src/features/player/PlayerRecords'
import { godWeaponsReply } from '../../../src/features/player/weaponMessages'
import { filled } from '../../../src/net/wire'
import { equipmentOf } from '../equipment'
import type { Role } from '../Role'
import type { World } from '../World'
import { findFashion } from '../wardrobe'

const { style_ShenBin: IN_USE } = CommonStaticType

/** The god weapons that a role has. */
export default function addGodWeapons(world: World) {
  world.strengths.push(role =>
    [...equipmentOf(role).godWeapons].flatMap(
      ([type, level]) => findRow(type)?.stars.get(level)?.attrStr ?? [],
    ),
  )
  world.ownData.add('WEAPON_GOD_INFO', player =>
    player.post(godWeaponsReply, { weapons: godWeaponsOf(player.role) }),
  )
}

/** All of them each time, or the one in use is taken off. */
export function godWeaponsOf(role: Role) {
  return [...equipmentOf(role).godWeapons].map(([type, level]) =>
    filled(GodWeaponRecord, { type, level, isUse: role.self.styles[IN_USE] === type }),
  )
}

/** The row of a god weapon has its type as its id. */
const findRow = (type: number) => findFashion(type, type)
