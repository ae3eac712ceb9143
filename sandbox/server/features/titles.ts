import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { message } from '../../../src/net/message'
import { i8, i32 } from '../../../src/net/wire'
import { sendTitles, updateAndSendStrength } from '../growth'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { updateStrength } from '../strength'
import type { World } from '../World'

/** `titleId` 0 takes the title off. */
const wearRequest = message(ProtocolCodes.TITLE_CHOOSE, { type: i8, titleId: i32 })

const EXPIRY_CHECK_INTERVAL_MS = 1000

/** The titles that a role has, and the one that it wears. */
export default function addTitles(world: World) {
  world.loginData.add('TITLE_LIST_UPDATE', sendTitles)
  world.loginData.add('TITLE_CHOOSE', sendWornTitle)
  world.answer(wearRequest, (player, { titleId }) => {
    if (titleId === 0 || player.role.titles.has(titleId)) wearTitle(player, titleId)
  })
  world.clock.every(EXPIRY_CHECK_INTERVAL_MS, () => {
    for (const role of world.roles.values()) removeExpired(role)
  })
}

function wearTitle(player: ActivePlayer, titleId: number) {
  const { role, hero } = player
  role.titleId = titleId
  sendWornTitle(player)
  hero.broadcast(ProtocolCodes.PLAYER_MAP_TITLE, out => {
    out.writeNumber(role.id)
    out.writeInt(titleId)
  })
}

function sendWornTitle(player: ActivePlayer) {
  player.send(ProtocolCodes.TITLE_CHOOSE, out => out.writeInt(player.role.titleId))
}

/** No message removes a title, since the client counts down by itself. */
function removeExpired(role: Role) {
  const { titles, world } = role
  const expired = [...titles].filter(([, end]) => end > 0 && end <= world.clock.seconds)
  if (expired.length === 0) return
  for (const [titleId] of expired) titles.delete(titleId)
  const hasLostWornTitle = role.titleId !== 0 && !titles.has(role.titleId)
  if (hasLostWornTitle) role.titleId = 0
  const player = world.findPlayer(role.id)
  if (!player) return updateStrength(role)
  if (hasLostWornTitle) wearTitle(player, 0)
  updateAndSendStrength(player)
}
