import { ChannelType } from '../../../src/data/ChannelType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { blockedWordsReply, chatRequest, LONGEST_LINE } from '../../../src/features/social/chatMessages'
import { offLineMessagesReply } from '../../../src/features/social/friendMessages'
import { say, whispersOf } from '../chat'
import { areFriends } from '../friends'
import { keep } from '../keep'
import type { Player, Playing } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'

/** Nobody may send them, and who tries it loses his account on a real server. */
const BLOCKED_WORDS = ['代练', '卖号', '私下交易']
/** Of each friend, for who is away. */
const MOST_KEPT = 30

interface Letter {
  userId: number
  time: number
  text: string
}
/** What each friend wrote while he was away. */
const missedBy = keep((_role: Role) => new Map<Role, Letter[]>())
/** What was whispered to him since he was heard last: it may have gone into a dead line. */
const whisperedTo = keep((_player: Player) => ({ heard: 0, lines: [] as [writer: Role, text: string][] }))

/** What players say to all, to their club, and to a friend. */
export default function addChat(world: World) {
  const sendWords = (player: Player) => player.post(blockedWordsReply, { words: BLOCKED_WORDS.join('|||') })
  world.ownData.add('CHAT_FILT', sendWords)
  world.register(ProtocolCodes.CHAT_FILT, sendWords)
  world.ownData.add('FRIEND_OFF_LINE_MESSAGE', sendMissed)

  // Whoever runs this world reads what players report.
  world.register(ProtocolCodes.GM_MESSAGE, (player, input) => {
    const kind = input.readByte()
    console.log(`${player.account} reports (${kind}): ${JSON.stringify(input.readString())}`)
  })

  world.left.follow(player => {
    for (const [writer, text] of findUnanswered(player)) keepFor(player.role, writer, text)
  })

  world.answer(chatRequest, (player, { channel, userId, text: typed }) => {
    const text = typed.slice(0, LONGEST_LINE)
    if (channel === ChannelType.privat) whisper(player, userId, text)
    else speak(player, channel, text)
  })
}

function speak(speaker: Playing, channel: number, text: string) {
  const { clubId } = speaker.role.self
  const isMeant: Readonly<Record<number, (role: Role) => boolean>> = {
    [ChannelType.world]: () => true,
    [ChannelType.speaker]: () => true,
    [ChannelType.club]: role => clubId > 0 && role.self.clubId === clubId,
  }
  for (const player of speaker.role.world.playing()) {
    if (isMeant[channel]?.(player.role)) say(player, speaker.role, channel, speaker.role.id, text)
  }
}

function whisper({ role }: Playing, userId: number, text: string) {
  const { world } = role
  const friend = world.roles.get(userId)
  if (!friend || !areFriends(role, friend)) return
  const player = world.findPlayer(userId)
  if (player) {
    say(player, role, ChannelType.privat, userId, text)
    findUnanswered(player).push([role, text])
  } else if (!world.findHero(userId)) keepFor(friend, role, text)
  whispersOf(world).tell(role, friend, text)
}

function findUnanswered(player: Player) {
  const whispered = whisperedTo(player)
  if (whispered.heard !== player.heard) Object.assign(whispered, { heard: player.heard, lines: [] })
  return whispered.lines
}

function keepFor(friend: Role, writer: Role, text: string) {
  const missed = missedBy(friend)
  const letters = [
    ...(missed.get(writer) ?? []),
    { userId: writer.id, time: writer.world.clock.seconds, text },
  ]
  missed.set(writer, letters.slice(-MOST_KEPT))
}

function sendMissed(player: Playing) {
  const missed = missedBy(player.role)
  player.postAll(offLineMessagesReply, 'messages', [...missed.values()].flat())
  missed.clear()
}
