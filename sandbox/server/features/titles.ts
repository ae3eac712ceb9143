import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { sendStrength, sendTitles } from '../growth'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { updateStrength } from '../strength'
import type { World } from '../World'

const SECOND = 1000

/** The titles that a role has, and the one that it wears. */
export default function addTitles(world: World) {
  world.register(ProtocolCodes.TITLE_CHOOSE, (player, input) => {
    input.readByte()
    const id = input.readInt()
    // A player can only wear his own titles; 0 takes the title off.
    if (player.isPlaying() && (id === 0 || player.role.titles.has(id))) wear(player, id)
  })
  world.loginData.add('TITLE_LIST_UPDATE', sendTitles)
  world.loginData.add('TITLE_CHOOSE', tellWorn)
  world.clock.every(SECOND, () => {
    for (const role of world.roles.values()) removeExpired(role)
  })
}

function wear(player: ActivePlayer, id: number) {
  const { role, hero } = player
  role.titleId = id
  tellWorn(player)
  hero.broadcast(ProtocolCodes.PLAYER_MAP_TITLE, out => {
    out.writeNumber(role.id)
    out.writeInt(id)
  })
}

function tellWorn(player: ActivePlayer) {
  player.send(ProtocolCodes.TITLE_CHOOSE, out => out.writeInt(player.role.titleId))
}

/** No message removes a title, since the client counts down by itself. */
function removeExpired(role: Role) {
  const { titles, world } = role
  const ended = [...titles].filter(([, end]) => end > 0 && end <= world.clock.seconds)
  if (ended.length === 0) return
  for (const [id] of ended) titles.delete(id)
  const isWornOver = role.titleId !== 0 && !titles.has(role.titleId)
  if (isWornOver) role.titleId = 0
  const player = world.findPlayer(role.id)
  if (!player) return updateStrength(role)
  if (isWornOver) wear(player, 0)
  sendStrength(player)
}
