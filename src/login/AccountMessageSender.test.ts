import { beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeServer, request } from '../../tests/support/FakeServer'
import { recordAlerts } from '../../tests/support/recordAlerts'
import { recordTips } from '../../tests/support/recordTips'
import type { GameEvent } from '../core/GameEvent'
import { ModuleBase } from '../core/ModuleBase'
import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { ModuleIds } from '../data/ModuleIds'
import { ProtocolCodes as codes } from '../data/ProtocolCodes'
import { engine } from '../engine/engine'
import type { ChatInfo } from '../features/social/ChatInfo'
import type { ChatItemInfo } from '../features/social/ChatItemInfo'
import type { AccountMessageSender } from './AccountMessageSender'

const ONE_ROLE = `00000000000003e9 0000001e "web_yun" "云" 012d 02 06`

const BASIC = `"云" 001e 02 012d 05`
const FIGURE = `${BASIC} 00 00 0000000000000000 "" 00 0000 00 00000000 00000000`
const NUMBERS = '00000000'.repeat(10)
const PROPERTIES = `0000000000000064 0000000000000064 00000001 00000002 ${NUMBERS}`
const MONEY = `00000064 00000000 00000000 00000000 00000000 00000000 00 00`
const SELF = `${FIGURE} 0006 ${PROPERTIES} "web_yun" 0000000000000000 ${MONEY} 0078 00000000`
const LOGIN = `002e 00000e10 08 0002 00010002 00000000000003e9 ${SELF} 000003e9 0000000a 0000000b 0000000c`

let server: FakeServer
let sender: AccountMessageSender
let tips: string[]
let alerts: ReturnType<typeof recordAlerts>

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  server = FakeServer.connect()
  sender = facade.accountMessageSender
  tips = recordTips()
  alerts = recordAlerts()
})

function listenTo(type: number, dispatcher = facade.dispatcher) {
  const heard: unknown[] = []
  dispatcher.addEventListener(type, (event: GameEvent) => heard.push(event.data), heard)
  return heard
}

describe('the login', () => {
  test('sends the account and the signature of the login service', () => {
    Object.assign(gameData.accountInfo, { serverId: 301, time: 7, isImei: 1, orderMD5Type: 1, agentId: 9 })
    Object.assign(gameData.accountInfo, { userName: 'web_yun', sign: 'ab' })
    sender.sendLogin()
    const payload = `012d 00000007 00 0000000000000000 01 01 "web_yun" "ab" 0009`
    expect(server.takeRequests()).toEqual([request(codes.ACCOUNT_LOGIN, payload)])
  })

  test('returns the roles of the account', () => {
    const heard = listenTo(EventNames.start_roleListUpdate, gameData.accountInfo)
    server.send(codes.ACCOUNT_USER, `002e 0001 ${ONE_ROLE}`)
    expect(gameData.accountInfo.roleList).toEqual([
      { userId: 1001, level: 30, userName: 'web_yun', nickName: '云', serverId: 301, career: 2, xianwei: 6 },
    ])
    server.send(codes.ACCOUNT_USER, `002e 0000`)
    expect(gameData.accountInfo.roleList).toEqual([])
    expect(heard).toHaveLength(2)
  })

  test.each([codes.ACCOUNT_USER, codes.LOGIN])(
    'asks for a restart if the server has another protocol version (message %d)',
    code => {
      const restart = vi.spyOn(facade.gameScene, 'restart').mockImplementation(() => {})
      server.send(code, '002f 0001')
      const [kind, text, , , target, confirm] = alerts[0]!
      expect([kind, text]).toEqual([1, '游戏版本有更新,请重启游戏(46-47)'])
      expect(gameData.selfPlayerInfo).toBeUndefined()
      confirm!.call(target)
      expect(restart).toHaveBeenCalled()
    },
  )

  test('enters a role that was just created, or shows why it was refused', () => {
    server.send(codes.ACCOUNT_CREATE, `01 "" 00000000000003e9`)
    expect([server.takeRequests(), gameData.createRole]).toEqual([[], false])
    const create = () => {
      sender.sendAccountRoleCreate(301, '青云', 1)
      server.takeRequests()
    }
    create()
    server.send(codes.ACCOUNT_CREATE, `01 "" 00000000000003e9`)
    expect(server.takeRequests()).toEqual([request(codes.ACCOUNT_SELECT, '00000000000003e9')])
    expect(gameData.createRole).toBe(true)
    create()
    server.send(codes.ACCOUNT_CREATE, `00 "该名称已被使用" 0000000000000000`)
    expect(server.takeRequests()).toEqual([])
    expect(tips).toEqual(['该名称已被使用'])
  })

  test("opens the scene before it requests the player's data", () => {
    const order: string[] = []
    class Scene extends ModuleBase {
      override setup() {
        order.push('scene')
      }
    }
    facade.moduleManager.setMaker(ModuleIds.sceneModule, () => new Scene())
    vi.spyOn(facade.selfDataMessageSender, 'requestSelfData').mockImplementation(
      () => void order.push('data'),
    )
    const told = vi.spyOn(facade.sdk, 'sendData')
    gameData.createRole = true

    server.send(codes.LOGIN, LOGIN)
    expect(order).toEqual(['scene', 'data'])
    expect(gameData.openServerTime).toBe(3600)
    const player = gameData.selfPlayerInfo!
    expect(player).toMatchObject({ userId: 1001, nick: '云', level: 30, baggageMaxCount: 120 })
    expect(player).toMatchObject({ createRoleTime: 10000, levelUpTime: 11000, hefuTime: 12000 })
    expect(told.mock.calls.map(([command]) => command)).toEqual([
      'setPlayerInfo',
      'enterGameServer',
      'createRole',
    ])

    server.send(codes.LOGIN, LOGIN)
    expect(gameData.selfPlayerInfo).toBe(player)
    expect(told.mock.calls.slice(3).map(([command]) => command)).toEqual(['setPlayerInfo', 'enterGameServer'])
  })
})

test('a heartbeat is sent every 30 seconds, beginning when the server time is known', () => {
  let now = 1000
  engine.now = () => now
  const play = (frames: number) => {
    for (let i = 0; i < frames; i++) facade.ticker.runTicks(1 / 60)
    return server.takeRequests().length
  }
  sender.sendLogin()
  sender.sendLogin()
  server.takeRequests()
  expect(play(22)).toBe(0)
  server.send(codes.SYS_DATE, '70000000 0008')
  expect(play(22)).toBe(1)
  now += 30000
  expect(play(22)).toBe(0)
  now += 1
  expect(play(11)).toBe(1)
  sender.sendLogin()
  server.takeRequests()
  server.send(codes.SYS_DATE, '60000000 0008')
  expect(play(22), 'another server, whose clock is behind').toBe(1)
})

describe('the chat', () => {
  const SPEECH = '012d 64 001e 05 01'
  let lines: ChatItemInfo[]
  let notices: unknown[][]

  beforeEach(() => {
    lines = []
    notices = []
    gameData.chatInfo = {
      addChatItem: (item: unknown) => void lines.push(item as ChatItemInfo),
      appendSystemItem: (...notice) => void notices.push(notice),
    } as Partial<ChatInfo> as ChatInfo
    server.send(codes.LOGIN, LOGIN)
  })

  test("shows other players' messages and ignores the echo of the player's own", () => {
    server.send(codes.CHAT_MESSAGE, `${SPEECH} "云" 02 00000000000003e9 0000000000000000 "我"`)
    gameData.serverTime.setTimeZone(0)
    gameData.serverTime.syncTime(3723)
    server.send(codes.CHAT_MESSAGE, `${SPEECH} "霞" 02 00000000000003ea 00000000000003e9 "你好"`)
    expect(lines).toHaveLength(1)
    expect(lines[0]).toMatchObject({ channel: 100, toUserId: 1001, message: '你好', time: '01:02:03' })
    const speaker = { serverId: 301, level: 30, vipLevel: 5, gm: 1, nick: '霞', career: 2, userId: 1002 }
    expect(lines[0]!.playerInfo).toMatchObject(speaker)
  })

  test.each([
    ['a tip for a system message', 3, ['维护'], []],
    ['a notice for a system message to all players', 7, [], [['维护', true]]],
    ['nothing for a system message of an unknown type', 4, [], []],
  ])('shows %s', (_what, type, shownTips, shownNotices) => {
    server.send(codes.SYS_MESS, `000${type} 00000001 02 "维护"`)
    expect(tips).toEqual(shownTips)
    expect(notices).toEqual(shownNotices)
  })
})

test('a request to look at the player himself is refused with a tip', () => {
  server.send(codes.LOGIN, LOGIN)
  server.takeRequests()
  sender.sendLook(1001, 301)
  expect(server.takeRequests()).toEqual([])
  expect(tips).toEqual(['不能查看自己'])
  sender.sendLook(1002, 301)
  expect(server.takeRequests()).toEqual([request(codes.LOOK_PLAYER, '00000000000003ea 012d')])
})

test('the reason that the server gives for a logout is stored', () => {
  server.send(codes.LOGOUT, 'c8')
  expect(gameData.logoutType).toBe(200)
})

test('the rewards for the last ring or club task of the day are announced', () => {
  const heard = listenTo(EventNames.common_taskClubAndDailyUpdate)
  server.send(codes.TASK_CLUB_DAILY_COMPLETE, '03 02 00000001 00000002 00000003 00000004')
  expect(heard).toEqual([
    [
      3,
      [
        [1, 2],
        [3, 4],
      ],
    ],
  ])
})

test.each<[string, (sender: AccountMessageSender) => void, number, string]>([
  ['create a role', s => s.sendAccountRoleCreate(301, '云', 2), codes.ACCOUNT_CREATE, `02 0000012d "云"`],
  ['delete a role', s => s.sendAccountDeleteMessage(1001), codes.ACCOUNT_DELETE, '00000000000003e9'],
  ['log out', s => s.sendLogout(), codes.LOGOUT, ''],
  ['speak to all', s => s.sendChat(1, '好'), codes.CHAT_MESSAGE, `01 00 "" 0000000000000000 "好"`],
  ['speak', s => s.sendChat(100, '好', '霞', 2), codes.CHAT_MESSAGE, `64 00 "霞" 0000000000000002 "好"`],
  ['buy levels', s => s.sendActivityUpgrade(6), codes.ACTIVITY_UPGRADE, '06'],
  ['open an activity box', s => s.getActivityBox(300), codes.ACTIVITY_BOX, '012c'],
  ['claim a VIP reward', s => s.sendGetVipAward(3), codes.VIP_GETAWARD, '03'],
  ['claim a return gift', s => s.sendGetReturnGift(2), codes.RETURNGIFT_INFO, '02'],
  ['re-roll a property', s => s.sendXiLianMaterial(7, 1), codes.ITEM_XILIAN, '0000000000000007 01'],
  ['keep a property', s => s.sendChooseXilian(1), codes.ITEM_XILIAN_CHOOSE, '01'],
  ['report an error', s => s.sendGMBug(4, '错'), codes.GM_MESSAGE, `04 "错"`],
  ['claim an upgrade reward', s => s.sendWaiXingChongJieAward(300), codes.WAI_XING_CHONG_JIE_INFO, '012c'],
  ['claim a trial reward', s => s.sendClubBossShiLianGetAward(300), codes.CLUB_BOSS_SHILIAN_GETAWARD, '012c'],
  ['claim a treasure', s => s.sendXunBaoGetAward(300), codes.COPY_XUNBAO_GETAWARD, '0000012c'],
  ['exchange for a holiday reward', s => s.sendZhongQiuAward(300, 1), codes.ZHONG_QIU_AWARD, '0000012c 01'],
  [
    'claim a recharge reward',
    s => s.sendGetDailyFirstRechargeAward(300),
    codes.DAILY_FIRST_RECHARGE_INFO,
    '012c',
  ],
  ['get the blocked words', s => s.sendChatFilt(), codes.CHAT_FILT, ''],
])('the request to %s has the right code and payload', (_name, send, code, payload) => {
  send(sender)
  expect(server.takeRequests()).toEqual([request(code, payload)])
})
