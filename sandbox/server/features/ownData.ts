import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { ByteArray } from '../../../src/net/ByteArray'
import type { Player } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'
import { sendSkills } from './growth'

/** What the client asks for as soon as it is in the game, and the titles. */
export function addOwnData(world: World) {
  world.register(ProtocolCodes.SELF_DATA_REQUEST, sendOwnData)
  world.register(ProtocolCodes.TITLE_CHOOSE, chooseTitle)
}

function sendOwnData(player: Player) {
  const { role } = player
  if (!role) return
  sendSkills(player)
  player.send(ProtocolCodes.ITEM_PLACE_UPDATE, out => role.inventory.writeAll(out))
  player.send(ProtocolCodes.TITLE_LIST_UPDATE, out => writeTitles(role, out))
  // Nobody has a task yet; who asks others for tasks waits for the first list.
  player.send(ProtocolCodes.TASK_UPDATE, out => out.writeInt(0))
}

function writeTitles({ titles, titleId }: Role, out: ByteArray) {
  out.writeInt(titles.size)
  for (const [id, endTime] of titles) {
    out.writeInt(id)
    out.writeBoolean(id === titleId)
    out.writeInt(endTime)
  }
}

/** Nothing but an own title can be worn; 0 takes it off. */
function chooseTitle(player: Player, input: ByteArray) {
  input.readByte()
  const id = input.readInt()
  const { role } = player
  if (!role || (id !== 0 && !role.titles.has(id))) return
  role.titleId = id
  player.send(ProtocolCodes.TITLE_CHOOSE, out => out.writeInt(id))
  player.hero?.tell(ProtocolCodes.PLAYER_MAP_TITLE, out => {
    out.writeNumber(role.id)
    out.writeInt(id)
  })
}
