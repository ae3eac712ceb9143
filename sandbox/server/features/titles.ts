import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { ByteArray } from '../../../src/net/ByteArray'
import { sendTitles } from '../growth'
import type { Player } from '../Player'
import type { World } from '../World'

/** The titles that somebody has, and the one that he wears. */
export default function addTitles(world: World) {
  world.register(ProtocolCodes.TITLE_CHOOSE, chooseTitle)
  world.ownData.add('TITLE_LIST_UPDATE', sendTitles)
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
