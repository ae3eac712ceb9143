import { ChannelType } from '../../src/data/ChannelType'
import { chatReply } from '../../src/features/social/chatMessages'
import { ChatRecord } from '../../src/net/ChatRecord'
import { filled } from '../../src/net/wire'
import { keep } from './keep'
import type { Player, Playing } from './Player'
import type { Role } from './Role'
import { Signal } from './Signal'
import type { World } from './World'

/** Somebody has written to a friend, who may be a wayfarer. */
export const whispersOf = keep((_world: World) => new Signal<[from: Role, to: Role, text: string]>())

/** What a friend wrote. */
export interface Whisper {
  readonly userId: number
  readonly time: number
  readonly text: string
}
/** What was whispered to a player, by the messages that he has not answered yet: his line may have died before. */
export const unansweredBy = keep((_player: Player): (readonly Whisper[])[] => [])

export function writeWhisper({ id, world }: Role, text: string): Whisper {
  return { userId: id, time: world.clock.seconds, text }
}

export function whisperTo(player: Playing, writer: Role, text: string) {
  say(player, writer, ChannelType.privat, player.role.id, text)
  unansweredBy(player).push([writeWhisper(writer, text)])
}

/** What somebody says as a player hears it: with who he is, as the server knows him. */
export function say(player: Player, { id, self }: Role, channel: number, toUserId: number, message: string) {
  const { serverId, level, vipLevel, nick, career } = self
  const line = { serverId, level, vipLevel, nick, career, userId: id, channel, toUserId, message }
  player.post(chatReply, filled(ChatRecord, line))
}
