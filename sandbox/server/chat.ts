import { chatReply } from '../../src/features/social/chatMessages'
import { ChatRecord } from '../../src/net/ChatRecord'
import { filled } from '../../src/net/wire'
import { keep } from './keep'
import type { Player } from './Player'
import type { Role } from './Role'
import { Signal } from './Signal'
import type { World } from './World'

/** Somebody has written to a friend, who may be a wayfarer. */
export const whispersOf = keep((_world: World) => new Signal<[from: Role, to: Role, text: string]>())

/** What somebody says as a player hears it: with who he is, as the server knows him. */
export function say(player: Player, { id, self }: Role, channel: number, toUserId: number, message: string) {
  const { serverId, level, vipLevel, nick, career } = self
  const line = { serverId, level, vipLevel, nick, career, userId: id, channel, toUserId, message }
  player.post(chatReply, filled(ChatRecord, line))
}
