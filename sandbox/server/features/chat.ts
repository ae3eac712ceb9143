import { ChannelType } from '../../../src/data/ChannelType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  blockedWordsReply,
  chatRequest,
  MAX_MESSAGE_LENGTH,
  MIN_WORLD_CHAT_LEVEL,
  WORLD_CHAT_INTERVAL,
} from '../../../src/features/social/chatMessages'
import { offLineMessagesReply } from '../../../src/features/social/friendMessages'
import {
  makeWhisper,
  sendChatMessage,
  unconfirmedWhispersOf,
  type Whisper,
  whispersOf,
  whisperTo,
} from '../chat'
import { areClubMates } from '../clubs'
import { areFriends } from '../friends'
import type { ActivePlayer, Player } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import type { World } from '../World'

/** The client blocks messages with these words. A real server would ban players who send them. */
const BLOCKED_WORDS = ['代练', '卖号', '私下交易']
/** Channels that everybody hears. The client shows both in one list. */
const PUBLIC_CHANNELS: readonly number[] = [ChannelType.world, ChannelType.speaker]
/** How many public messages of a player may arrive at once, as they do over a slow connection. */
const MAX_BURST = 3
/** How many messages of each friend are kept for an offline player. */
const MAX_KEPT_MESSAGES = 30

/**
 * Each public message of a role takes up an interval of `WORLD_CHAT_INTERVAL`. `busyUntil` is the end of the last
 * interval, in seconds.
 */
const publicSpeechOf = perOwner((_role: Role) => ({ busyUntil: 0 }))
/** Private messages that a role has missed while offline, by the sender's id. */
const missedWhispersOf = perOwner((_role: Role) => new Map<number, Whisper[]>())

/** World, club and private chat. */
export default function addChat(world: World) {
  const sendWords = (player: Player) => player.post(blockedWordsReply, { words: BLOCKED_WORDS.join('|||') })
  world.loginData.add('CHAT_FILT', sendWords)
  world.register(ProtocolCodes.CHAT_FILT, sendWords)
  world.loginData.add('FRIEND_OFF_LINE_MESSAGE', sendMissedWhispers)

  // Reports of players are printed for whoever runs this server.
  world.register(ProtocolCodes.GM_MESSAGE, (player, input) => {
    const kind = input.readByte()
    console.log(`${quote(player.account)} reports (${kind}): ${quote(input.readString())}`)
  })

  world.register(ProtocolCodes.HEARTBEAT, (player, input) => {
    const isReceipt = input.getLength() > 0
    if (isReceipt) unconfirmedWhispersOf(player).shift()
  })
  world.playerLeft.listen(player => {
    for (const whisper of unconfirmedWhispersOf(player).flat()) keepMissedWhisper(player.role, whisper)
  })

  world.answer(chatRequest, (player, { channel, userId, text: typed }) => {
    const text = typed.slice(0, MAX_MESSAGE_LENGTH)
    if (channel === ChannelType.privat) whisper(player, userId, text)
    else speak(player, channel, text)
  })
}

/** Replaces control characters, which a terminal would obey, by their codes. */
function quote(text: string) {
  return JSON.stringify(text).replace(/\p{Cc}/gu, letter => `\\u00${letter.charCodeAt(0).toString(16)}`)
}

function speak(speaker: ActivePlayer, channel: number, text: string) {
  const { role } = speaker
  const isPublic = PUBLIC_CHANNELS.includes(channel)
  if (isPublic && !startPublicMessage(role)) return speaker.tip('现在无法在世界频道发言')
  const isToClub = channel === ChannelType.club
  for (const player of role.world.activePlayers()) {
    const isAddressed = isPublic || (isToClub && areClubMates(role, player.role))
    if (isAddressed) sendChatMessage(player, role, channel, role.id, text)
  }
}

/** Returns false if the role has not reached the level for public channels, or has written too much lately. */
function startPublicMessage(role: Role) {
  if (role.self.level < MIN_WORLD_CHAT_LEVEL) return false
  const { seconds } = role.world.clock
  const speech = publicSpeechOf(role)
  // After a silence the intervals begin in the past, so that several messages fit in at once.
  const earliestStart = seconds - (MAX_BURST - 1) * WORLD_CHAT_INTERVAL
  const start = Math.max(speech.busyUntil, earliestStart)
  if (start > seconds) return false
  speech.busyUntil = start + WORLD_CHAT_INTERVAL
  return true
}

function whisper({ role }: ActivePlayer, userId: number, text: string) {
  const { world } = role
  const friend = world.roles.get(userId)
  if (!friend || !areFriends(role, friend)) return
  const player = world.findPlayer(userId)
  const isBot = !player && world.findHero(userId) !== undefined
  if (player) whisperTo(player, role, text)
  else if (!isBot) keepMissedWhisper(friend, makeWhisper(role, text))
  whispersOf(world).emit(role, friend, text)
}

function keepMissedWhisper(recipient: Role, whisper: Whisper) {
  const missed = missedWhispersOf(recipient)
  const fromSender = [...(missed.get(whisper.userId) ?? []), whisper]
  missed.set(whisper.userId, fromSender.slice(-MAX_KEPT_MESSAGES))
}

function sendMissedWhispers(player: ActivePlayer) {
  const missed = missedWhispersOf(player.role)
  const messages = [...missed.values()].flat()
  player.postAll(offLineMessagesReply, 'messages', messages)
  if (messages.length > 0) unconfirmedWhispersOf(player).push(messages)
  missed.clear()
}
