import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { RENAME_PRICE, renameRequest } from '../../../src/features/player/SelfDataMessageSender'
import { pay } from '../goods'
import { refuseNick, tellName } from '../names'
import { announce } from '../notices'
import type { Playing } from '../Player'
import type { World } from '../World'

/** Another name for a role. It costs only if it is free. */
export default function addRenaming(world: World) {
  world.answer(renameRequest, (player, request) => {
    const nick = request.nick.trim()
    const refusal = refuseNick(world, nick)
    if (refusal) return answer(player, refusal)
    if (!pay(player, { anyDiamonds: RENAME_PRICE })) return
    announce(world.playing(), 96, [player.role.self.nick, nick])
    player.role.self.nick = nick
    answer(player, '改名成功')
    tellName(player.hero)
    world.nameOrLevelChanged.tell(player.role)
  })
}

function answer(player: Playing, text: string) {
  player.send(ProtocolCodes.PLAYER_RENAMW, out => {
    out.writeByte(0)
    out.writeString(text)
  })
}
