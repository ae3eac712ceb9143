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
import { updateAndSendStrength } from '../growth'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'
import { findFashion } from '../wardrobe'

/** The style that shows which god weapon is in use. */
const { style_ShenBin: WEAPON_IN_USE } = CommonStaticType

/** A payment unlocks the first god weapon. Each one unlocks the next with its fifth star. */
const FIRST_WEAPON = 1
const STAR_THAT_UNLOCKS_NEXT_WEAPON = 5

/** God weapons: unlocking, upgrading and choosing one. */
export default function addGodWeapons(world: World) {
  world.strengthSources.push(role =>
    [...equipmentOf(role).godWeapons].flatMap(([type, star]) => findStarRow(type, star)?.attrStr ?? []),
  )
  world.loginData.add('WEAPON_GOD_INFO', sendWeapons)
  world.answer(upgradeGodWeaponRequest, (player, { type }) => addStar(player, type))
  world.answer(useGodWeaponRequest, (player, { type }) => {
    const { role, hero } = player
    const putsAway = type === 0
    if (!putsAway && !equipmentOf(role).godWeapons.has(type)) return player.tip('该神兵未激活')
    role.self.styles[WEAPON_IN_USE] = type
    sendWeapons(player)
    hero.broadcastLooks()
  })
  world.paid.listen(unlockFirstWeapon)
}

function unlockFirstWeapon(role: Role) {
  const { godWeapons } = equipmentOf(role)
  if (godWeapons.has(FIRST_WEAPON)) return
  godWeapons.set(FIRST_WEAPON, 1)
  const player = role.world.findPlayer(role.id)
  if (player) sendUnlockedWeapon(player, FIRST_WEAPON)
}

function addStar(player: ActivePlayer, type: number) {
  const { godWeapons } = equipmentOf(player.role)
  const formerStar = godWeapons.get(type)
  if (!formerStar) return
  const star = formerStar + 1
  const starRow = findStarRow(type, star)
  // Only the first of the listed materials is used up.
  if (!starRow || !pay(player, { things: starRow.needItems.slice(0, 1) })) return
  godWeapons.set(type, star)
  const nextType = type + 1
  const unlocksNext =
    star >= STAR_THAT_UNLOCKS_NEXT_WEAPON && !godWeapons.has(nextType) && findStarRow(nextType, 1)
  if (unlocksNext) {
    godWeapons.set(nextType, 1)
    sendUnlockedWeapon(player, nextType)
  } else {
    sendWeapons(player)
    updateAndSendStrength(player)
  }
}

function sendUnlockedWeapon(player: ActivePlayer, type: number) {
  sendWeapons(player)
  player.post(godWeaponUnlockedReply, { type })
  updateAndSendStrength(player)
}

function sendWeapons(player: ActivePlayer) {
  player.post(godWeaponsReply, { weapons: godWeaponsOf(player.role) })
}

/**
 * Lists all god weapons of a role, also after a change of one: the client takes off a weapon that is missing in the
 * list.
 */
export function godWeaponsOf(role: Role) {
  return [...equipmentOf(role).godWeapons].map(([type, level]) =>
    filled(GodWeaponRecord, { type, level, isUse: role.self.styles[WEAPON_IN_USE] === type }),
  )
}

/** The stars of a god weapon are in the table of fashions. There its id is the same as its type. */
function findStarRow(type: number, star: number) {
  return findFashion(type, type)?.stars.get(star)
}
