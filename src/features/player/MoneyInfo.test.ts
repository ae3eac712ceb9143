import { beforeEach, describe, expect, test, vi } from 'vitest'
import { bytes } from '../../../tests/support/bytes'
import { recordChat } from '../../../tests/support/recordChat'
import { recordEvents } from '../../../tests/support/recordEvents'
import { makeRoots } from '../../../tests/support/roots'
import { facade, gameData } from '../../core/roots'
import { MoneyInfo } from './MoneyInfo'

let chat: string[]
let money: MoneyInfo
let fly: ReturnType<typeof vi.spyOn>

beforeEach(() => {
  makeRoots()
  money = new MoneyInfo()
  fly = vi.spyOn(facade.commonTick, 'addGetItemEffect').mockImplementation(() => {})
  chat = recordChat()
})

const int = (value: number) => (value >>> 0).toString(16).padStart(8, '0')

/**
 * `amounts` are diamonds, bound diamonds, copper, recharge score, an unused value and honour. `recharged` and `spent`
 * list the recharge and spending scores by day.
 */
function receive(amounts: number[], recharged = '00', spent = '00') {
  money.setMoney(bytes(`${amounts.map(int).join(' ')} ${recharged} ${spent}`))
}

describe('gains', () => {
  test('the first amounts after a login are not announced as gains', () => {
    const heard = recordEvents(money, 'playerInfo_moneyUpdate')
    receive([500, 10, 99, 100, 0, 10])
    money.setMoney6(50)
    expect([chat, fly.mock.calls, heard.length]).toEqual([[], [], 2])
  })

  test('are written to the chat, and for diamonds and copper an icon flies, too', () => {
    receive([500, 10, 99, 100, 0, 10])
    receive([800, 11, 100, 200, 5, 15])
    expect(chat).toEqual([
      '获得[0xFFF100]300钻石[-]',
      '获得[0xFFF100]1绑定钻石[-]',
      '获得[0xFFF100]1铜币[-]',
      '获得[0xFFF100]5荣誉[-]',
    ])
    expect(fly.mock.calls).toEqual([
      [100004, 1],
      [100008, 1],
      [100003, 1],
    ])
  })

  test('no icon flies while gains are hidden, and losses are not written to the chat', () => {
    gameData.isShowGetTip = false
    receive([500, 10, 99, 100, 0, 10])
    receive([600, 0, 0, 0, 0, 0])
    expect([chat.length, fly.mock.calls]).toEqual([1, []])
  })

  test('a gain of club contribution is written to the chat, but not a loss', () => {
    const heard = recordEvents(money, 'playerInfo_moneyUpdate')
    for (const amount of [50, 70, 70, 20]) money.setMoney6(amount)
    expect([chat, heard.length]).toEqual([['获得[0xFFF100]20贡献[-]'], 3])
  })
})

test.each([
  [1, 100, '钻石', true],
  [2, 250, '绑钻', true],
  [3, 30, '铜币', true],
  [4, 40, '贡献', true],
  [5, undefined, '', false],
  [6, 60, '荣誉', true],
  [7, undefined, '', false],
  [8, 0, '声望', true],
  [9, 7, '', false],
  [10, 8, '', false],
])(
  'money type %i has the right amount and name, and pays prices up to that amount',
  (type, count, name, hasTip) => {
    const show = vi.fn()
    vi.spyOn(facade.tipsManager.quickTip, 'show').mockImplementation(show)
    receive([100, 250, 30, 7, 8, 60])
    money.setMoney6(40)
    expect(money.getMoneyCountByType(type)).toBe(count)
    expect(money.getMoneyNameByType(type)).toBe(name)
    money.showNotEnoughTip(type)
    expect(show).toHaveBeenCalledTimes(hasTip ? 1 : 0)
    const most = type === 5 ? 350 : (count ?? 0)
    const canPay = type !== 7 && type !== 8
    expect([money.moneyEnoughByType(type, most), money.moneyEnoughByType(type, most + 1)]).toEqual([
      canPay,
      false,
    ])
  },
)

test('a price is compared with the amount of money of its own type', () => {
  receive([100, 250, 30, 7, 8, 60])
  expect([money.moneyEnough(), money.moneyEnough([100, 0, 30]), money.moneyEnough([100, 0, 31])]).toEqual([
    true,
    true,
    false,
  ])
  expect([money.money0Enough(300), money.money1Enough(300), money.money2Enough(30)]).toEqual([
    false,
    true,
    true,
  ])
})

test("the recharge since a day is the total score minus the day's first score, which is 0 if unknown", () => {
  const now = 1_900_000_000
  const day = 86400
  gameData.serverTime.syncTime(now)
  receive([0, 0, 0, 1000, 0, 0], `02 01 ${int(600)} 02 ${int(400)}`)
  expect(money.getTodayRecharge()).toBe(400)
  expect([0, 1, 2].map(days => money.getChongZhiScore(now - days * day))).toEqual([400, 600, 1000])
  receive([0, 0, 0, 1000, 0, 0], `01 01 ${int(900)}`)
  expect([0, 1].map(days => money.getChongZhiScore(now - days * day))).toEqual([100, 600])
})
