import { beforeEach, expect, test, vi } from 'vitest'
import { ChannelType } from '../../../src/data/ChannelType'
import { ProtocolCodes as codes } from '../../../src/data/ProtocolCodes'
import { renameRequest } from '../../../src/features/player/SelfDataMessageSender'
import {
  divorceReply,
  marryAnswer,
  marryInfoReply,
  marryProposalReply,
  marryRequest,
  marryResultReply,
  oathAnswer,
  oathInfoReply,
  oathProposalReply,
  oathRequest,
  oathResultReply,
} from '../../../src/features/social/bondMessages'
import { chatReply, chatRequest, whisperReceipt } from '../../../src/features/social/chatMessages'
import {
  addFriendReply,
  addFriendRequest,
  answerFriendRequest,
  deleteFriendRequest,
  friendRequestReply,
  friendStateReply,
  friendsReply,
  MAX_FRIENDS,
  offLineMessagesReply,
  recommendCountReply,
  recommendedPlayersReply,
} from '../../../src/features/social/friendMessages'
import { mailsReply } from '../../../src/features/social/mailMessages'
import { NOON } from '../../../tests/support/noon'
import { items } from '../../content/ids'
import { hasBond, partnersOf } from '../bonds'
import { Clock } from '../Clock'
import { areFriends, befriend, friendsOf } from '../friends'
import { Guest } from '../Guest'
import { mailsOf, sendMail } from '../mails'
import { addMoney, countMoney } from '../money'
import { World } from '../World'

let world: World
let lin: Guest
let yun: Guest
let xia: Guest

const enter = (nick: string, career = 1, level = 65) => {
  const role = world.addRole(nick, 301, nick, career, level)
  addMoney(role, 'diamonds', 1000)
  return new Guest(world, role)
}

beforeEach(() => {
  world = new World(new Clock(NOON))
  ;[lin, yun, xia] = [enter('林'), enter('云'), enter('霞', 2)]
})

const addFriend = (guest: Guest, nick: string, flag = 0) => {
  guest.post(addFriendRequest, { serverId: 301, flag, nick })
  return guest.hear(addFriendReply)[0]?.result
}
const say = (guest: Guest, text: string, to: Guest | null = null) =>
  guest.post(chatRequest, {
    channel: to ? ChannelType.privat : ChannelType.world,
    unused: 0,
    nick: '冒名',
    userId: to?.role.id ?? 7,
    text,
  })
const pass = (seconds: number) => world.clock.advance(seconds * 1000)

test('a friendship begins when the asked player accepts, and both are told', () => {
  const tip = vi.spyOn(lin.player, 'tip')
  expect(['甲', '林', '云'].map(nick => addFriend(lin, nick))).toEqual([4, 3, 2])
  expect(yun.hear(friendRequestReply)).toMatchObject([{ userId: lin.role.id, nick: '林' }])
  // Only the player who was asked can accept.
  xia.post(answerFriendRequest, { userId: lin.role.id, isAgree: true })
  expect(areFriends(xia.role, lin.role)).toBe(false)
  yun.post(answerFriendRequest, { userId: lin.role.id, isAgree: true })
  expect(lin.hear(friendsReply)).toMatchObject([
    { friends: [{ userId: yun.role.id, friend: { nick: '云', online: 1 } }] },
  ])
  expect(tip.mock.calls).toEqual([['云已成为你的好友']])
  yun.leave()
  expect(lin.hear(friendStateReply)).toEqual([{ userId: yun.role.id, online: 0 }])
  lin.post(deleteFriendRequest, { userId: yun.role.id })
  expect(lin.hear(friendsReply)).toEqual([{ friends: [{ userId: yun.role.id, friend: null }] }])
  expect(addFriend(lin, '云')).toBe(1)
})

test('a player with a full list of friends gets no new ones', () => {
  for (let i = 0; i < MAX_FRIENDS; i++) befriend(yun.role, world.addRole('', 301, `友${i}`, 1))
  addFriend(lin, '云')
  yun.post(answerFriendRequest, { userId: lin.role.id, isAgree: true })
  expect([friendsOf(yun.role).size, friendsOf(lin.role).size]).toEqual([MAX_FRIENDS, 0])
})

test('players are recommended before bots, whatever their level is', () => {
  const beginner = enter('初', 1, 45)
  lin.ask(codes.RECOMMEND_FRIEND_LIST)
  const players = lin.hear(recommendedPlayersReply).flatMap(reply => reply.players)
  expect(players.slice(0, 3).map(({ userId }) => userId)).toEqual(
    [yun, xia, beginner].map(({ role }) => role.id),
  )
  expect(players.length).toBeGreaterThan(3)
})

test('a player can ask all recommended players for their friendship once a day', () => {
  expect(addFriend(lin, '云', 1)).toBe(2)
  // The connection may be slow, so that the requests of one press arrive apart.
  pass(3)
  expect(addFriend(lin, '霞', 1)).toBe(2)
  // This reply is only sent when the client asks, since it counts these replies.
  expect(lin.hear(recommendCountReply)).toEqual([])
  lin.ask(codes.FRIEND_RECOMMEND_COUNT)
  expect(lin.hear(recommendCountReply)).toEqual([{ count: 0 }])
  pass(5)
  expect(addFriend(lin, '云', 1)).toBeUndefined()
  world.calendar.skipTo(world.clock.seconds + 86400)
  expect(addFriend(lin, '云', 1)).toBe(2)
})

test('a chat message names its real speaker; private ones only reach friends, also offline', () => {
  say(lin, '大家好')
  expect(yun.hear(chatReply)).toMatchObject([{ nick: '林', userId: lin.role.id, toUserId: lin.role.id }])
  say(lin, '在吗', yun)
  expect(yun.hear(chatReply)).toEqual([])
  befriend(lin.role, yun.role)
  say(lin, '在吗', yun)
  expect(yun.hear(chatReply)).toMatchObject([{ channel: ChannelType.privat, toUserId: yun.role.id }])
  yun.leave()
  for (let i = 0; i < 40; i++) say(lin, `${i}`, yun)
  const last = Array.from({ length: 30 }, (_, i) => `${i + 10}`)
  // The first client is closed before it has confirmed the messages.
  const missed = [false, true, true].map(isConfirmed => {
    const back = new Guest(world, yun.role)
    back.ask(codes.SELF_DATA_REQUEST)
    back.ask(codes.HEARTBEAT)
    if (isConfirmed) back.post(whisperReceipt, { isReceived: true })
    back.leave()
    return back.hear(offLineMessagesReply).flatMap(({ messages }) => messages.map(({ text }) => text))
  })
  expect(missed).toEqual([last, last, []])
})

test('a modified client cannot chat in the world channel more often than others', () => {
  const child = enter('童', 1, 29)
  const call = (guest: Guest, times: number, channel: number = ChannelType.world) => {
    for (let i = 0; i < times; i++) {
      guest.post(chatRequest, { channel, unused: 0, nick: '', userId: 0, text: '买我' })
    }
    return xia.hear(chatReply).length
  }
  expect([call(child, 5), call(lin, 5), call(lin, 5, ChannelType.speaker), call(yun, 1)]).toEqual([
    0, 3, 0, 1,
  ])
  const heard = Array.from({ length: 6 }, () => {
    pass(10)
    return call(lin, 2)
  })
  expect(heard).toEqual([1, 1, 1, 1, 1, 1])
})

test('a bot answers a player only while they are friends', () => {
  const { role } = world.bots.find(({ acceptsInvitations }) => acceptsInvitations)!
  const writeTo = () =>
    lin.post(chatRequest, { channel: ChannelType.privat, unused: 0, nick: '', userId: role.id, text: '在吗' })
  const answers = () => {
    pass(60)
    return lin.hear(chatReply).filter(({ userId }) => userId === role.id).length
  }
  befriend(lin.role, role)
  writeTo()
  expect(answers()).toBe(1)
  writeTo()
  lin.post(deleteFriendRequest, { userId: role.id })
  expect(answers()).toBe(0)
})

test('many missed messages of one friend do not replace those of another', () => {
  for (const friend of [lin, xia]) befriend(friend.role, yun.role)
  const { role } = yun
  yun.leave()
  say(xia, '明天见', yun)
  for (let i = 0; i < 30; i++) say(lin, '字'.repeat(5000), yun)
  const back = new Guest(world, role)
  back.ask(codes.SELF_DATA_REQUEST)
  const lines = back.hear(offLineMessagesReply).flatMap(({ messages }) => messages.map(({ text }) => text))
  expect(lines.toSorted()).toEqual([...Array(30).fill('字'.repeat(100)), '明天见'])
})

test.each([
  ['青云子', '青云子'],
  [' 青云子\u3000', '青云子'],
  ['云\n[系统]', '林'],
  ['云', '林'],
  ['云 ', '林'],
  ['云\u200b', '林'],
  ['\u3164', '林'],
  [' \n ', '林'],
  ['ＧＭ小青', '林'],
  ['Gm小青', '林'],
  ['mengmeng', 'mengmeng'],
])('a player who asks for the name %j is called %s, and only pays for a new name', (nick, name) => {
  lin.post(renameRequest, { nick })
  expect([lin.role.self.nick, countMoney(lin.role, 'diamonds')]).toEqual([name, name === '林' ? 1000 : 500])
})

const propose = (guest: Guest, to: Guest, isAA = true, ringType = 1) => {
  guest.post(marryRequest, { userId: to.role.id, ringType, isAA })
  return guest.hear(marryResultReply)[0]?.result
}
/** What each of the two pays for the first ring, in diamonds. */
const SHARE = 260
const accept = (guest: Guest, suitor: Guest, isAccept = true, price = SHARE) =>
  guest.post(marryAnswer, { isAccept, ringType: 1, userId: suitor.role.id, price })
const money = (...guests: Guest[]) => guests.map(({ role }) => countMoney(role, 'diamonds'))

test('each spouse pays half of the wedding, and both keep the ring after a divorce', () => {
  expect(propose(lin, xia)).toBe(3)
  for (const guest of [yun, xia]) befriend(lin.role, guest.role)
  befriend(yun.role, xia.role)
  expect([propose(lin, xia, true, 9), propose(lin, xia), propose(yun, xia)]).toEqual([4, 0, 17])
  expect(xia.hear(marryProposalReply)).toEqual([{ userId: lin.role.id, ringType: 1, nick: '林', isAA: true }])
  const combat = lin.role.self.combat
  accept(xia, lin)
  expect(money(lin, xia)).toEqual([740, 740])
  expect(lin.role.self.combat).toBeGreaterThan(combat)
  expect(lin.hear(marryInfoReply)).toMatchObject([{ marryId: xia.role.id, marryName: '霞', marryType: 1 }])
  expect(yun.hear(codes.NOTICE_MESSAGE)).toHaveLength(1)

  // Spouses cannot end their friendship.
  lin.post(deleteFriendRequest, { userId: xia.role.id })
  expect(areFriends(lin.role, xia.role)).toBe(true)

  lin.role.inventory.add([[items.loveKnot, 1]])
  lin.ask(codes.MARRY_UP_LEVEL)
  lin.ask(codes.MARRY_UP_LEVEL)
  expect(lin.hear(marryInfoReply).map(({ marryLevel }) => marryLevel)).toEqual([1, 1])
  expect(xia.hear(marryInfoReply).at(-1)).toMatchObject({ marryLevel: 1 })

  lin.ask(codes.MARRY_DIVORCE)
  expect(lin.hear(divorceReply)).toEqual([{ result: 1 }])
  addMoney(lin.role, 'copper', 5_000_000)
  lin.ask(codes.MARRY_DIVORCE)
  for (const guest of [lin, xia]) {
    expect(guest.hear(marryInfoReply).at(-1)).toEqual({
      marryId: 0,
      marryName: '',
      marryType: 1,
      marryLevel: 1,
    })
  }
  expect(propose(lin, xia)).toBe(0)
})

test.each<[string, (lin: Guest, xia: Guest) => void, number]>([
  ['refuses', (suitor, asked) => accept(asked, suitor, false), 9],
  ['does not answer', () => pass(15), 9],
  ['leaves', (_suitor, asked) => asked.leave(), 2],
  [
    'has spent his money meanwhile',
    (suitor, asked) => {
      addMoney(asked.role, 'diamonds', -900)
      accept(asked, suitor)
    },
    6,
  ],
])('a proposal to a player who %s costs nothing, and the suitor is told', (_what, go, result) => {
  befriend(lin.role, xia.role)
  propose(lin, xia)
  const before = money(lin)
  go(lin, xia)
  expect(lin.hear(marryResultReply)).toEqual([{ result }])
  expect([money(lin), hasBond(lin.role, 'marriage')]).toEqual([before, false])
  accept(xia, lin)
  expect(hasBond(lin.role, 'marriage')).toBe(false)
})

test('a late acceptance does not count for a newer proposal', () => {
  for (const guest of [yun, xia]) befriend(lin.role, guest.role)
  const acceptTreat = () => accept(xia, lin, true, 0)
  propose(lin, xia, false)
  pass(15)
  lin.post(oathRequest, { secondId: yun.role.id, thirdId: xia.role.id, tokenType: 3, isAA: false })
  yun.post(oathAnswer, { userId: lin.role.id, isAccept: true, pos: 2, price: 0 })
  acceptTreat()
  expect(hasBond(xia.role, 'oath')).toBe(false)
  pass(15)
  propose(lin, xia)
  acceptTreat()
  expect([hasBond(xia.role, 'marriage'), money(xia)]).toEqual([false, [1000]])
  accept(xia, lin)
  expect(partnersOf(xia.role, 'marriage')).toEqual([lin.role])
})

test.each<[string, () => void]>([
  ['it is answered', () => accept(xia, lin, false)],
  ['its time is over', () => pass(15)],
])('the proposal of a suitor who has left blocks others until %s', (_what, end) => {
  for (const suitor of [lin, yun]) befriend(suitor.role, xia.role)
  propose(lin, xia)
  lin.leave()
  expect(propose(yun, xia)).toBe(17)
  end()
  expect(propose(yun, xia)).toBe(0)
  accept(xia, lin)
  accept(xia, yun)
  expect(partnersOf(xia.role, 'marriage')).toEqual([yun.role])
})

test('all three must accept an oath, and each of them can break it for all', () => {
  for (const guest of [yun, xia]) befriend(lin.role, guest.role)
  const swear = () => {
    lin.post(oathRequest, { secondId: yun.role.id, thirdId: xia.role.id, tokenType: 3, isAA: true })
    return lin.hear(oathResultReply).map(({ result }) => result)
  }
  const answer = (guest: Guest, isAccept: boolean) =>
    guest.post(oathAnswer, { userId: lin.role.id, isAccept, pos: 2, price: 133 })
  expect(swear()).toEqual([0])
  expect([yun, xia].map(guest => guest.hear(oathProposalReply)[0]?.pos)).toEqual([2, 3])
  answer(yun, true)
  answer(xia, false)
  expect([lin.hear(oathResultReply), money(lin, yun, xia)]).toEqual([[{ result: 9 }], [1000, 1000, 1000]])
  swear()
  answer(xia, true)
  answer(yun, true)
  expect(money(lin, yun, xia)).toEqual([867, 867, 867])
  expect([lin, yun, xia].map(guest => guest.hear(oathInfoReply)[0]?.oathPos)).toEqual([1, 2, 3])
  expect(partnersOf(yun.role, 'oath')).toEqual([lin.role, xia.role])
  addMoney(xia.role, 'copper', 5_000_000)
  xia.ask(codes.OATH_DEVOICE)
  expect([lin, yun, xia].map(guest => guest.hear(oathInfoReply).at(-1))).toEqual(
    Array(3).fill({ oathPos: 0, oathType: 3, oathLevel: 0 }),
  )
})

test('when a bond is broken, a mail tells the others by whom, also if they are offline', () => {
  for (const guest of [yun, xia]) befriend(lin.role, guest.role)
  lin.post(oathRequest, { secondId: yun.role.id, thirdId: xia.role.id, tokenType: 3, isAA: false })
  for (const guest of [yun, xia])
    guest.post(oathAnswer, { userId: lin.role.id, isAccept: true, pos: 2, price: 0 })
  xia.leave()
  yun.hear(codes.SYS_MESS)
  addMoney(lin.role, 'copper', 5_000_000)
  lin.ask(codes.OATH_DEVOICE)
  expect([lin, yun].map(guest => guest.hear(codes.SYS_MESS).length)).toEqual([0, 1])
  expect([lin, yun, xia].map(({ role }) => mailsOf(role).length)).toEqual([0, 1, 1])
  expect(mailsOf(xia.role)[0]!.text).toContain(lin.role.self.nick)
  const back = new Guest(world, xia.role)
  back.ask(codes.SELF_DATA_REQUEST)
  expect(back.hear(oathInfoReply)).toEqual([{ oathPos: 0, oathType: 3, oathLevel: 0 }])
})

test.each<[string, { level?: number; diamonds?: number; career?: number; friends?: number }, string]>([
  ['结缘', { level: 64 }, '65级'],
  ['结缘', { diamonds: 259 }, '260钻石'],
  ['结缘', { career: 2 }, '只能与异性结缘'],
  ['结义', { diamonds: 132 }, '133钻石'],
  ['结义', { friends: 1 }, '还缺一位'],
])('a bot that is sent "%s" by a player with %o answers what the bond still needs', (text, his, answer) => {
  const { level = 65, diamonds = 1000, career = 1, friends = 2 } = his
  const role = world.addRole('风', 301, '风', career, level)
  addMoney(role, 'diamonds', diamonds)
  const guest = new Guest(world, role)
  const old = world.bots.filter(
    ({ role: { self }, acceptsInvitations }) => acceptsInvitations && self.level >= 65,
  )
  const friend = old.find(each => each.role.self.career === 2)!
  const others = old.filter(each => each !== friend)
  for (const each of [friend, ...others.slice(0, friends - 1)]) befriend(role, each.role)
  guest.post(chatRequest, { channel: ChannelType.privat, unused: 0, nick: '', userId: friend.id, text })
  pass(5)
  const said = guest.hear(chatReply).filter(({ userId }) => userId === friend.id)
  expect(said.map(({ message }) => message)).toEqual([expect.stringContaining(answer)])
})

test('a mail expires after thirty days, unless it has unclaimed gifts', () => {
  const { role } = lin
  sendMail(role, { title: '问候', text: '别来无恙？' })
  sendMail(role, { title: '贺礼', text: '请收。', gifts: [[items.petFood, 1]] })
  const [greeting, gift] = mailsOf(role)
  const liveTo = (day: number) => {
    world.calendar.skipTo(world.calendar.midnight() + day * 86_400)
    const told = lin.hear(mailsReply).flatMap(({ mails }) => mails)
    return told.flatMap(({ id, mail }) => (mail ? [] : id))
  }
  // On the last day, the client shows "少于1天".
  expect(liveTo(30)).toEqual([])
  expect(liveTo(1)).toEqual([greeting.id])
  expect([greeting, gift].map(mail => mailsOf(role).includes(mail))).toEqual([false, true])
})
