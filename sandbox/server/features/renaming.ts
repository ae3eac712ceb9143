import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { RENAME_PRICE, renameRequest } from '../../../src/features/player/SelfDataMessageSender'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { pay } from '../goods'
import { broadcastName, findNickRefusal } from '../names'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import type { World } from '../World'

/** Gives a role another name. The player pays only if the name is free. */
export default function addRenaming(world: World) {
  world.answer(renameRequest, (player, request) => {
    const nick = request.nick.trim()
    const refusal = findNickRefusal(world, nick)
    if (refusal) return sendRenamingResult(player, refusal)
    if (!pay(player, { anyDiamonds: RENAME_PRICE })) return
    announce(world.activePlayers(), NoticeType.playerRenamed, [player.role.self.nick, nick])
    player.role.self.nick = nick
    sendRenamingResult(player, '改名成功')
    broadcastName(player.hero)
    world.nameOrLevelChanged.emit(player.role)
  })
}

function sendRenamingResult(player: ActivePlayer, text: string) {
  player.send(ProtocolCodes.PLAYER_RENAMW, out => {
    const unusedKind = 0
    out.writeByte(unusedKind)
    out.writeString(text)
  })
}
