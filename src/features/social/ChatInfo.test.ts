import { beforeEach, expect, test, vi } from 'vitest'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { SelfPlayerInfo } from '../player/SelfPlayerInfo'
import { ChatItemInfo } from './ChatItemInfo'
import { FriendInfo } from './FriendInfo'

const SELF = 7
const FRIEND = 8
const { world, club, speaker, system, privat, worldNotice, clubNotice } = ChannelType

let server: FakeServer
let seconds: number
/** The calls to the device's voice functions, such as "download 9_2" with the name of the file. */
let deviceCalls: string[]
/** The callbacks of uploads, downloads and playbacks that the test has not called yet, oldest first. */
let answers: Record<'upload' | 'download' | 'play', ((isDone: boolean) => void)[]>
let volumes: [music: number, effects: number]

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  server = FakeServer.connect()
  recordTips()
  gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { userId: SELF, nick: '青云', level: 60 })
  seconds = 1000
  vi.spyOn(gameData.serverTime, 'getSystemTimeSec').mockImplementation(() => seconds)
  deviceCalls = []
  answers = { upload: [], download: [], play: [] }
  volumes = [1, 1]
  const { sdk, soundManager } = facade
  soundManager.setMusicVolume = volume => (volumes[0] = volume)
  soundManager.setSoundVolume = volume => (volumes[1] = volume)
  sdk.startVoice = name => deviceCalls.push(`record ${name}`)
  sdk.stopVoice = () => 'true'
  sdk.delVoice = name => deviceCalls.push(`delete ${name}`)
  const noteFor =
    (kind: keyof typeof answers) => (name: string, callback?: (...args: never[]) => unknown) => {
      deviceCalls.push(`${kind} ${name}`)
      answers[kind].push(isDone => callback?.(isDone as never))
    }
  sdk.uploadVoice = noteFor('upload')
  sdk.downloadVoice = noteFor('download')
  sdk.playVoice = noteFor('play') as never
  server.takeRequests()
})

interface Line {
  channel?: number
  userId?: number
  toUserId?: number
}

function hear(message: string, { channel = world, userId = 9, toUserId = userId }: Line = {}) {
  const item = Object.assign(new ChatItemInfo(), { channel, toUserId, message })
  Object.assign(item.playerInfo, { userId, nick: '他' })
  gameData.chatInfo.addChatItem(item)
  return item
}
const voice = (name: string, length = 3) => ` voice|1|${length}|${name}`
const texts = (items: readonly ChatItemInfo[] = []) => items.map(({ message }) => message)
const answerNext = (kind: keyof typeof answers, isDone = true) => answers[kind].shift()!(isDone)
const playFrames = (frames: number) => {
  for (let i = 0; i < frames; i++) gameData.chatInfo.playTick()
}

function addFriend() {
  const friend = new FriendInfo()
  friend.setId(FRIEND)
  friend.info.nick = '云'
  gameData.friendList.addFriend(friend)
}

test('the tabs of world, club and system keep their last thirty messages', () => {
  const { chatInfo } = gameData
  for (const channel of [world, speaker, worldNotice, club, clubNotice, system, 42])
    hear(`${channel}`, { channel })
  expect([world, club, system].map(code => texts(chatInfo.getChatItemList(code)))).toEqual([
    ['1', '6', '902'],
    ['3', '903'],
    ['99'],
  ])
  for (let i = 0; i < 40; i++) hear(`第${i}句`)
  expect(texts(chatInfo.getChatItemList(world))).toEqual(
    Array.from({ length: 30 }, (_, i) => `第${i + 10}句`),
  )
})

test('a long message of a player is cut to 100 characters, a system message is not', () => {
  expect(hear('{1$2$3$4$5$6}#aa'.repeat(1000)).message).toHaveLength(100)
  const ownWords = '甲乙丙'.repeat(100)
  gameData.chatInfo.appendSystemItem(ownWords)
  expect(texts(gameData.chatInfo.getChatItemList(system))).toEqual([ownWords])
})

test('only messages of friends count as unread, and they are removed with the friend', () => {
  const { chatInfo } = gameData
  const toSelf = { channel: privat, toUserId: SELF }
  hear('陌生', { ...toSelf, userId: 9 })
  expect([chatInfo.getTotalUnreadCount(), chatInfo.getAUnreadPlayerId()]).toEqual([0, undefined])
  addFriend()
  chatInfo.setOffLineMessage([
    [FRIEND, 20, '后'],
    [9, 15, '谁'],
    [FRIEND, 10, '先'],
  ])
  const times = chatInfo.getPrivatChatList(FRIEND)!.map(({ message, time }) => [message, time])
  expect(times).toEqual([
    ['先', '00:00:10'],
    ['后', '00:00:20'],
  ])
  expect([chatInfo.getTotalUnreadCount(), chatInfo.getAUnreadPlayerId()]).toEqual([2, FRIEND])
  chatInfo.deleteChatById(FRIEND)
  expect(chatInfo.getTotalUnreadCount()).toBe(0)
})

test('unread private messages survive a reload, separately for each account', () => {
  const kept = new Map<string, string>()
  const load = (userName: string, missed: string) => {
    FakeServer.connect()
    const { sdk } = facade
    sdk.readKV = key => kept.get(key)
    sdk.writeKV = (key, value) => void kept.set(key, value)
    gameData.accountInfo.userName = userName
    gameData.selfPlayerInfo = Object.assign(new SelfPlayerInfo(), { userId: SELF })
    addFriend()
    gameData.chatInfo.setOffLineMessage([[FRIEND, 10, missed]])
    // A long list of missed messages arrives in several packets.
    gameData.chatInfo.setOffLineMessage([])
    return texts(gameData.chatInfo.getPrivatChatList(FRIEND))
  }
  load('青云', '后')
  hear('先', { channel: privat, toUserId: SELF, userId: FRIEND }).setUnread(false)
  expect([load('青云', '又'), load('小霞', '后')]).toEqual([['后', '又'], ['后']])
  gameData.chatInfo.deleteChatById(FRIEND)
  expect(load('小霞', '又')).toEqual(['又'])
})

test.each([
  ['to the world channel below level 30', 29, 0, world, '发言需要达到30级'],
  ['to the world channel after only 4 seconds', 30, 4, world, '发言间隔为6秒'],
  ['to the club channel without a club', 60, 0, club, '请先加入家族'],
])('the chat refuses a message %s, and says why', (_which, level, passed, channel, text) => {
  const { chatInfo } = gameData
  gameData.selfPlayerInfo!.level = level
  if (passed) {
    chatInfo.noteSendTime(channel)
    seconds += passed
  }
  expect([chatInfo.checkCanSendChat(channel), chatInfo.checkCanSendChat(speaker)]).toEqual([false, true])
  expect(texts(chatInfo.getChatItemList(channel))[0]).toContain(text)
  seconds += 10
  expect(chatInfo.checkCanSendChat(channel)).toBe(level >= 30 && channel === world)
})

test('a voice message is sent after its upload, and a failed upload can be retried', () => {
  const { chatInfo } = gameData
  addFriend()
  chatInfo.startVioce()
  expect(volumes).toEqual([0, 0])
  seconds += 4
  chatInfo.sendVioce(privat, FRIEND)
  expect(volumes).toEqual([0.2, 1])
  answerNext('upload', false)
  const [item] = chatInfo.getPrivatChatList(FRIEND)!
  expect([item!.message, server.takeRequests()]).toEqual([' voice|0|4|7_1000', []])
  const results: boolean[] = []
  chatInfo.updateVoice(item!, result => results.push(result), null)
  answerNext('upload')
  expect(results).toEqual([true])
  expect(server.takeRequests()).toEqual([
    request(ProtocolCodes.CHAT_MESSAGE, '64 00 "云" 0000000000000008 " voice|1|4|7_1000"'),
  ])
})

test('voice messages play one after the other, and wait while the player records', () => {
  const { chatInfo } = gameData
  chatInfo.isAutoVoice1 = true
  const first = hear(voice('9_1', 99999999))
  hear(voice('9_2'))
  hear(voice('9_3'))
  chatInfo.playVoice(first)
  answerNext('download')
  expect([deviceCalls, volumes]).toEqual([
    ['download 9_1', 'play 9_1'],
    [0, 0],
  ])
  // The device never reports the end of playback.
  playFrames(12 * 60)
  expect(deviceCalls.at(-1)).toBe('download 9_2')
  answerNext('download', false)
  expect(deviceCalls.at(-1)).toBe('download 9_3')
  answerNext('download')
  chatInfo.startVioce()
  answerNext('play')
  expect(volumes, 'the end of the first message is ignored, because its time was over').toEqual([0, 0])
  answerNext('play')
  expect([deviceCalls.at(-1), volumes]).toEqual(['record 7_1000', [0, 0]])
  chatInfo.endVioce()
  expect(deviceCalls.slice(-2)).toEqual(['delete 7_1000', 'play 9_1'])
})

test('a voice message that is downloaded during a recording plays after it', () => {
  const { chatInfo } = gameData
  chatInfo.isAutoVoice1 = true
  hear(voice('9_1'))
  hear(voice('9_2'))
  chatInfo.startVioce()
  answerNext('download')
  expect([deviceCalls.at(-1), volumes]).toEqual(['record 7_1000', [0, 0]])
  chatInfo.sendVioce(world, SELF)
  expect(deviceCalls.slice(-2)).toEqual(['upload 7_1000', 'play 9_1'])
  answerNext('play')
  expect(deviceCalls.at(-1)).toBe('download 9_2')
})

test('a voice message that has dropped out of the chat is not played', () => {
  const { chatInfo } = gameData
  chatInfo.isAutoVoice1 = true
  hear(voice('9_1'))
  hear(voice('9_2'))
  for (let i = 0; i < 30; i++) hear('话')
  answerNext('download', false)
  expect(deviceCalls).toEqual(['download 9_1'])
})

test('a logout stops uploads and playback, and deletes the voice files', () => {
  const { chatInfo } = gameData
  chatInfo.isAutoVoice1 = true
  chatInfo.startVioce()
  chatInfo.sendVioce(world, SELF)
  hear(voice('9_1'))
  chatInfo.startVioce()
  chatInfo.clearData()
  expect(volumes).toEqual([0.2, 1])
  answerNext('upload')
  answerNext('download')
  expect(deviceCalls.filter(what => what.startsWith('delete')).sort()).toEqual([
    'delete 7_1000',
    'delete 7_1000',
    'delete 9_1',
  ])
  expect([server.takeRequests(), chatInfo.getChatItemList(world), answers.play]).toEqual([[], [], []])
  expect(facade.sdk.readKV('voiceList')).toBe('')
})
