import { ChannelType } from '../../src/data/ChannelType'
import { chatReply } from '../../src/features/social/chatMessages'
import { ChatRecord } from '../../src/net/ChatRecord'
import { filled } from '../../src/net/wire'
import type { ActivePlayer, Player } from './Player'
import { perOwner } from './perOwner'
import type { Role } from './Role'
import { Signal } from './Signal'
import type { World } from './World'

/** Emitted when a player writes to a friend, who may be a bot. */
export const whispersOf = perOwner((_world: World) => new Signal<[from: Role, to: Role, text: string]>())

/** A private message. */
export interface Whisper {
  readonly userId: number
  readonly time: number
  readonly text: string
}
/**
 * Private messages that the client has not confirmed yet. Those that were sent together are one entry. They are sent
 * again at the next login if the connection breaks.
 */
export const unconfirmedWhispersOf = perOwner((_player: Player): (readonly Whisper[])[] => [])

export function makeWhisper({ id, world }: Role, text: string): Whisper {
  return { userId: id, time: world.clock.seconds, text }
}

export function whisperTo(player: ActivePlayer, writer: Role, text: string) {
  sendChatMessage(player, writer, ChannelType.privat, player.role.id, text)
  unconfirmedWhispersOf(player).push([makeWhisper(writer, text)])
}

/** Sends a chat message to a player, with the writer's name and level as the server knows them. */
export function sendChatMessage(
  player: Player,
  { id, self }: Role,
  channel: number,
  toUserId: number,
  message: string,
) {
  const { serverId, level, vipLevel, nick, career } = self
  const line = { serverId, level, vipLevel, nick, career, userId: id, channel, toUserId, message }
  player.post(chatReply, filled(ChatRecord, line))
}
