import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { FakeServer, request } from '../../../tests/support/FakeServer'
import { recordEvents } from '../../../tests/support/recordEvents'
import { recordTips } from '../../../tests/support/recordTips'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes as codes } from '../../data/ProtocolCodes'
import { OpenActivityTemplateInfo } from '../../data/templates/OpenActivityTemplateList'
import { PayTemplateInfo } from '../../data/templates/PayTemplateList'
import { engine } from '../../engine/engine'
import { filled } from '../../net/wire'

const DAY = 86400
/** Midnight in the server's time zone, on a Tuesday. */
const MIDNIGHT = Date.parse('2030-10-01T00:00+08:00') / 1000

let server: FakeServer

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  server = FakeServer.connect()
  gameData.openServerTime = MIDNIGHT
  gameData.serverTime.setTimeZone(8)
  setTime(MIDNIGHT + DAY / 2)
})
afterEach(() => vi.restoreAllMocks())

function setTime(seconds: number) {
  gameData.serverTime.forgetServer()
  gameData.serverTime.syncTime(seconds)
}

test('the requests of the lucky treasure contain the kind of draw and the reward box', () => {
  facade.luckyTreasureMessageSender.sendPickAward(2)
  facade.luckyTreasureMessageSender.sendGetLuckyAward(3)
  expect(server.takeRequests()).toEqual([
    request(codes.LUKCY_TREASURE_PICK, '02'),
    request(codes.LUKCY_TREASURE_GETAWARD, '03'),
  ])
})

test('the holiday begins and ends in the time zone of the server', () => {
  const { holidayInfo } = gameData
  const at = (date: string) => {
    setTime(Date.parse(`${date}:30+08:00`) / 1000)
    return [holidayInfo.getSignIsShow(), holidayInfo.getDoubleIsShow()]
  }
  const days = [
    '2030-10-01T00:00',
    '2030-10-07T23:59',
    '2030-10-08T00:00',
    '2030-10-13T23:59',
    '2030-10-14T00:00',
  ]
  expect(days.map(at)).toEqual([
    [true, true],
    [true, true],
    [true, false],
    [true, false],
    [false, false],
  ])
  at('2031-10-13T23:59')
  expect(holidayInfo.getSignTimeLeft()).toBe(30)
  gameData.openServerTime = Date.parse('2030-10-08T00:00+08:00') / 1000
  expect(at('2030-10-09T12:00')).toEqual([false, false])
})

test('sign-in days that the server does not list keep their state', () => {
  server.send(codes.HOLIDAY_SIGN_INFO, '02 01 02 02 01')
  server.send(codes.HOLIDAY_SIGN_INFO, '00')
  const { loginDays, holidaySignRecord } = gameData.holidayInfo
  expect([loginDays, [...holidaySignRecord]]).toEqual([
    0,
    [
      [1, 2],
      [2, 1],
    ],
  ])
})

test('purchases of gift packs are forgotten when the packs are no longer on sale', () => {
  const { payTemplateList } = gameData.allTemplates
  const row = (id: number, payType: number, endDay: number, weekDay = 0) =>
    payTemplateList.list.set(id, filled(PayTemplateInfo, { id, payType, beginDay: 1, endDay, weekDay }))
  row(1, 1, 0)
  row(2, 10, 2)
  row(3, 10, 9)
  row(4, 10, 9, 2)
  const updates = recordEvents(gameData.welfareInfo, 'welfare_ZhuanShuUpdate')
  server.send(codes.ZHUANSHU_GIFT_INFO, '04 00000001 01 00000002 01 00000003 02 00000004 01')
  const { firsRechargeList, zhuanShuGiftList } = gameData.welfareInfo
  expect([[...firsRechargeList.keys()], [...zhuanShuGiftList.keys()]]).toEqual([[1], [2, 3, 4]])
  setTime(MIDNIGHT + DAY + 1)
  for (let frame = 0; frame < 59; frame++) engine.step()
  expect(updates).toHaveLength(1)
  engine.step()
  expect([updates.length, [...zhuanShuGiftList]]).toEqual([2, [[3, 2]]])
})

test('each result of a gift code shows its own text', () => {
  const tips = recordTips()
  for (const result of ['00', '01', '02', '03', '04', '05']) server.send(codes.ACTIVE_CODE, result)
  expect(tips).toEqual([
    '领取奖励成功',
    '激活码不存在',
    '激活码已经领取过',
    '激活码已过期',
    '你已经领取过该奖励',
  ])
})

describe('events of a server’s first days', () => {
  const rows = [1, 2].map(day =>
    filled(OpenActivityTemplateInfo, {
      id: day,
      showType: 3,
      openServerBegin: day,
      openServerEnd: day + 1,
      endDate: 0x7fffffff,
    }),
  )
  const running = () => gameData.openInfo.getInfoByShowType(3).map(({ id }) => id)

  beforeEach(() => {
    gameData.allTemplates.openActivityTemplateList.list.push(...rows)
  })

  test('each newly claimed reward is announced, and all claimed rewards are kept', () => {
    const told: unknown[] = []
    gameData.openInfo.addEventListener(
      EventNames.playerInfo_selfInfo_Update,
      ({ data }: { data?: unknown }) => told.push(data),
      told,
    )
    server.send(codes.OPEN_SELFINFO_UPDATE, '00000002 00000007 00000000 00000001 00000008 00000000 00000001')
    server.send(codes.OPEN_SELFINFO_UPDATE, '00000001 00000007 00000000 00000002')
    expect(told).toEqual([7, 8, undefined, 7, undefined])
    expect(gameData.openInfo.selfInfoList.map(({ id, count }) => [id, count])).toEqual([
      [7, 2],
      [8, 1],
    ])
  })

  test('the running events are listed again after a login and after midnight', () => {
    const news = () => server.send(codes.OPEN_SELFINFO_UPDATE, '00000000')
    news()
    expect(running()).toEqual([1])
    setTime(MIDNIGHT + DAY + 1)
    expect(running()).toEqual([2])
    // The connection was down at midnight.
    setTime(MIDNIGHT + 2 * DAY + 7200)
    const updates = recordEvents(gameData.openInfo, 'playerInfo_openTemplate')
    news()
    news()
    expect([running(), updates.length]).toEqual([[], 1])
    gameData.openInfo.clearData()
    gameData.openServerTime = MIDNIGHT + 2 * DAY
    news()
    expect(running()).toEqual([1])
  })
})

test('the next reward of each daily recharge tier is stored by weekday', () => {
  const { dailyFirstRechargeInfo: info } = gameData
  server.send(codes.DAILY_FIRST_RECHARGE_INFO, '01 03 0002 0001 0001 0001 01 003c')
  expect([info.getRecordTimes(3, 0), info.getRecordTimes(4, 0), info.getRecordTimes(3, 4)]).toEqual([2, 1, 1])
  expect(info.todayRecord).toEqual([60])
  info.infoUpdate(bytes('00 00'))
  expect([info.getRecordTimes(3, 0), info.todayRecord]).toEqual([1, []])
})

test('a logout clears the data of the welfare window', () => {
  server.send(codes.WEEK_SIGN_GET_AWARD, '01 03')
  server.send(codes.LOGINGIFT_INFO_UPDATE, '01 03')
  server.send(codes.WAI_XING_CHONG_JIE_INFO, '0bb9 00')
  facade.dispatcher.tell(EventNames.global_dayUpdate)
  for (const info of [gameData.welfareInfo, gameData.openInfo]) info.clearData()
  expect(gameData.welfareInfo.weekSignHasGotList).toEqual([])
  expect(gameData.openInfo.loginGiftAwardList).toEqual([])
  expect(gameData.openInfo.waiXingChongJieInfo).toMatchObject({ tempId: -1, state: -1 })
})
