import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { renameRequest } from '../../../src/features/player/SelfDataMessageSender'
import { pay } from '../goods'
import { tellName } from '../names'
import type { Playing } from '../Player'
import type { World } from '../World'

const PRICE = 500
const LONGEST_NAME = 15

/** Another name for a role. It costs only if it is free. */
export default function addRenaming(world: World) {
  world.answer(renameRequest, (player, { nick }) => {
    const refusal = refuse(world, nick)
    if (refusal) return answer(player, refusal)
    if (!pay(player, { anyDiamonds: PRICE })) return
    player.role.self.nick = nick
    answer(player, '改名成功')
    tellName(player.hero)
  })
}

function refuse({ roles }: World, nick: string) {
  if (nick.trim() === '' || nick.length > LONGEST_NAME) return '角色名称长度不正确'
  if ([...roles.values()].some(({ self }) => self.nick === nick)) return '该名称已被使用'
}

function answer(player: Playing, text: string) {
  player.send(ProtocolCodes.PLAYER_RENAMW, out => {
    out.writeByte(0)
    out.writeString(text)
  })
}
