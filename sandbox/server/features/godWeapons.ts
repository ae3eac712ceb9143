import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { GodWeaponRecord } from '../../../src/features/player/PlayerRecords'
import {
  godWeaponsReply,
  godWeaponUnlockedReply,
  upgradeGodWeaponRequest,
  useGodWeaponRequest,
} from '../../../src/features/player/weaponMessages'
import { filled } from '../../../src/net/wire'
import { equipmentOf } from '../equipment'
import { pay } from '../goods'
import { sendStrength } from '../growth'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'
import { findFashion } from '../wardrobe'

const { style_ShenBin: IN_USE } = CommonStaticType

/** A payment unlocks the first god weapon. Each one unlocks the next with its fifth star. */
const FIRST_WEAPON = 1
const UNLOCKING_STAR = 5

/** God weapons: unlocking, upgrading and choosing one. */
export default function addGodWeapons(world: World) {
  world.strengthSources.push(role =>
    [...equipmentOf(role).godWeapons].flatMap(
      ([type, level]) => findRow(type)?.stars.get(level)?.attrStr ?? [],
    ),
  )
  world.loginData.add('WEAPON_GOD_INFO', sendWeapons)
  world.answer(upgradeGodWeaponRequest, (player, { type }) => addStar(player, type))
  world.answer(useGodWeaponRequest, (player, { type }) => {
    const { role, hero } = player
    if (type !== 0 && !equipmentOf(role).godWeapons.has(type)) return player.tip('该神兵未激活')
    role.self.styles[IN_USE] = type
    sendWeapons(player)
    hero.broadcastLooks()
  })
  world.paid.listen(role => {
    const { godWeapons } = equipmentOf(role)
    if (godWeapons.has(FIRST_WEAPON)) return
    godWeapons.set(FIRST_WEAPON, 1)
    const player = world.findPlayer(role.id)
    if (!player) return
    sendWeapons(player)
    player.post(godWeaponUnlockedReply, { type: FIRST_WEAPON })
    sendStrength(player)
  })
}

function addStar(player: ActivePlayer, type: number) {
  const { godWeapons } = equipmentOf(player.role)
  const star = (godWeapons.get(type) ?? 0) + 1
  const next = findRow(type)?.stars.get(star)
  if (!next || !godWeapons.has(type)) return
  if (!pay(player, { things: next.needItems.slice(0, 1) })) return
  godWeapons.set(type, star)
  const following = type + 1
  const wakes = star >= UNLOCKING_STAR && findRow(following) !== undefined && !godWeapons.has(following)
  if (wakes) godWeapons.set(following, 1)
  sendWeapons(player)
  if (wakes) player.post(godWeaponUnlockedReply, { type: following })
  sendStrength(player)
}

function sendWeapons(player: ActivePlayer) {
  player.post(godWeaponsReply, { weapons: godWeaponsOf(player.role) })
}

/** Always the whole list: if the weapon in use were missing, the client would take it off. */
export function godWeaponsOf(role: Role) {
  return [...equipmentOf(role).godWeapons].map(([type, level]) =>
    filled(GodWeaponRecord, { type, level, isUse: role.self.styles[IN_USE] === type }),
  )
}

/** The row of a god weapon has its type as its id. */
const findRow = (type: number) => findFashion(type, type)
