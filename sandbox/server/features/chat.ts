import { ChannelType } from '../../../src/data/ChannelType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  blockedWordsReply,
  chatRequest,
  LONGEST_LINE,
  WORLD_INTERVAL,
  WORLD_LEVEL,
} from '../../../src/features/social/chatMessages'
import { offLineMessagesReply } from '../../../src/features/social/friendMessages'
import { say, unansweredBy, type Whisper, whispersOf, whisperTo, writeWhisper } from '../chat'
import { areFriends } from '../friends'
import { keep } from '../keep'
import type { Player, Playing } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'

/** Nobody may send them, and who tries it loses his account on a real server. */
const BLOCKED_WORDS = ['代练', '卖号', '私下交易']
/** Those who hear it have one list for both. */
const TO_ALL: readonly number[] = [ChannelType.world, ChannelType.speaker]
/** Lines to all that come at once: those of a slow line do. */
const MOST_AT_ONCE = 3
/** Of each friend, for who is away. */
const MOST_KEPT = 30

/** Until when his lines to all fill the time, in seconds: each takes its interval. */
const paceOf = keep((_role: Role) => ({ until: 0 }))
/** What each friend wrote while he was away, by the friends' ids. */
const missedBy = keep((_role: Role) => new Map<number, Whisper[]>())

/** What players say to all, to their club, and to a friend. */
export default function addChat(world: World) {
  const sendWords = (player: Player) => player.post(blockedWordsReply, { words: BLOCKED_WORDS.join('|||') })
  world.ownData.add('CHAT_FILT', sendWords)
  world.register(ProtocolCodes.CHAT_FILT, sendWords)
  world.ownData.add('FRIEND_OFF_LINE_MESSAGE', sendMissed)

  // Whoever runs this world reads what players report.
  world.register(ProtocolCodes.GM_MESSAGE, (player, input) => {
    const kind = input.readByte()
    console.log(`${quoted(player.account)} reports (${kind}): ${quoted(input.readString())}`)
  })

  // The client sends one for each message with whispers. Those that it sends by itself come every half minute.
  world.register(ProtocolCodes.HEARTBEAT, player => unansweredBy(player).shift())
  world.left.follow(player => {
    for (const whisper of unansweredBy(player).flat()) keepFor(player.role, whisper)
  })

  world.answer(chatRequest, (player, { channel, userId, text: typed }) => {
    const text = typed.slice(0, LONGEST_LINE)
    if (channel === ChannelType.privat) whisper(player, userId, text)
    else speak(player, channel, text)
  })
}

/** A terminal obeys some letters: these are shown by their numbers. */
function quoted(text: string) {
  return JSON.stringify(text).replace(/\p{Cc}/gu, letter => `\\u00${letter.charCodeAt(0).toString(16)}`)
}

function speak(speaker: Playing, channel: number, text: string) {
  const { role } = speaker
  const { clubId } = role.self
  const isToAll = TO_ALL.includes(channel)
  if (isToAll && !mayCall(role)) return speaker.tip('现在无法在世界频道发言')
  const isMeant = (hearer: Role) =>
    isToAll || (channel === ChannelType.club && clubId > 0 && hearer.self.clubId === clubId)
  for (const player of role.world.playing()) {
    if (isMeant(player.role)) say(player, role, channel, role.id, text)
  }
}

function mayCall(role: Role) {
  const { seconds } = role.world.clock
  const pace = paceOf(role)
  const from = Math.max(pace.until, seconds - (MOST_AT_ONCE - 1) * WORLD_INTERVAL)
  if (role.self.level < WORLD_LEVEL || from > seconds) return false
  pace.until = from + WORLD_INTERVAL
  return true
}

function whisper({ role }: Playing, userId: number, text: string) {
  const { world } = role
  const friend = world.roles.get(userId)
  if (!friend || !areFriends(role, friend)) return
  const player = world.findPlayer(userId)
  if (player) whisperTo(player, role, text)
  else if (!world.findHero(userId)) keepFor(friend, writeWhisper(role, text))
  whispersOf(world).tell(role, friend, text)
}

function keepFor(friend: Role, whisper: Whisper) {
  const missed = missedBy(friend)
  const all = [...(missed.get(whisper.userId) ?? []), whisper]
  missed.set(whisper.userId, all.slice(-MOST_KEPT))
}

function sendMissed(player: Playing) {
  const missed = missedBy(player.role)
  const messages = [...missed.values()].flat()
  player.postAll(offLineMessagesReply, 'messages', messages)
  if (messages.length > 0) unansweredBy(player).push(messages)
  missed.clear()
}
