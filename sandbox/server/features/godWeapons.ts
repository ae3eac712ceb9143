import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { GodWeaponRecord } from '../../../src/features/player/PlayerRecords'
import {
  godWeaponsReply,
  godWeaponWonReply,
  raiseGodWeaponRequest,
  useGodWeaponRequest,
} from '../../../src/features/player/weaponMessages'
import { filled } from '../../../src/net/wire'
import { equipmentOf } from '../equipment'
import { pay } from '../goods'
import { sendStrength } from '../growth'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'
import { findFashion } from '../wardrobe'

const { style_ShenBin: IN_USE } = CommonStaticType

/** It comes with a payment, and each wakes the next one with its fifth star. */
const FIRST = 1
const WAKING_STAR = 5

/** The god weapons that a role has. */
export default function addGodWeapons(world: World) {
  world.strengths.push(role =>
    [...equipmentOf(role).godWeapons].flatMap(
      ([type, level]) => findRow(type)?.stars.get(level)?.attrStr ?? [],
    ),
  )
  world.ownData.add('WEAPON_GOD_INFO', sendWeapons)
  world.answer(raiseGodWeaponRequest, (player, { type }) => raise(player, type))
  world.answer(useGodWeaponRequest, (player, { type }) => {
    const { role, hero } = player
    if (type !== 0 && !equipmentOf(role).godWeapons.has(type)) return player.tip('该神兵未激活')
    role.self.styles[IN_USE] = type
    sendWeapons(player)
    hero.showLooks()
  })
  world.paid.follow(role => {
    const { godWeapons } = equipmentOf(role)
    if (godWeapons.has(FIRST)) return
    godWeapons.set(FIRST, 1)
    const player = world.findPlayer(role.id)
    if (!player) return
    sendWeapons(player)
    player.post(godWeaponWonReply, { type: FIRST })
    sendStrength(player)
  })
}

function raise(player: Playing, type: number) {
  const { godWeapons } = equipmentOf(player.role)
  const star = (godWeapons.get(type) ?? 0) + 1
  const next = findRow(type)?.stars.get(star)
  if (!next || !godWeapons.has(type)) return
  if (!pay(player, { things: next.needItems.slice(0, 1) })) return
  godWeapons.set(type, star)
  const following = type + 1
  const wakes = star >= WAKING_STAR && findRow(following) !== undefined && !godWeapons.has(following)
  if (wakes) godWeapons.set(following, 1)
  sendWeapons(player)
  if (wakes) player.post(godWeaponWonReply, { type: following })
  sendStrength(player)
}

function sendWeapons(player: Playing) {
  player.post(godWeaponsReply, { weapons: godWeaponsOf(player.role) })
}

/** All of them each time, or the one in use is taken off. */
export function godWeaponsOf(role: Role) {
  return [...equipmentOf(role).godWeapons].map(([type, level]) =>
    filled(GodWeaponRecord, { type, level, isUse: role.self.styles[IN_USE] === type }),
  )
}

/** The row of a god weapon has its type as its id. */
const findRow = (type: number) => findFashion(type, type)
