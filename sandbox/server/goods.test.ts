import { beforeEach, describe, expect, test, vi } from 'vitest'
import { CategoryType } from '../../src/data/CategoryType'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { ShopLimitTemplateInfo, ShopTemplateInfo } from '../../src/data/templates/ShopTemplateList'
import { MoneyRecord } from '../../src/features/player/PlayerRecords'
import { buyReply, buyRequest, purchasesReply } from '../../src/features/shop/StatMessageSender'
import { NOON } from '../../tests/support/noon'
import { equipId, items } from '../content/ids'
import { Clock } from './Clock'
import { Guest } from './Guest'
import { deliver, give, pay, trade } from './goods'
import { mailsOf } from './mails'
import { addMoney, changeMoney, countMoney } from './money'
import { rowsOf } from './rows'
import { World } from './World'

const SHOES = equipId(CategoryType.SHOES, 1)
const { strengthStone, copper, boundDiamond, experience } = items

let world: World
let guest: Guest

beforeEach(() => {
  world = new World(new Clock(NOON))
  guest = new Guest(world)
  guest.role.self.money.amounts.fill(0)
})

const count = (templateId: number) => guest.role.inventory.count(templateId)
const fillBags = () => {
  while (give(guest.player, [[SHOES, 1]]));
}
const bought = (row: { id: number }) =>
  guest.hear(purchasesReply).flatMap(({ goods }) => goods.filter(({ shopItemId }) => shopItemId === row.id))

describe('prices', () => {
  test('are taken completely or not at all, bound diamonds first', () => {
    const { role, player } = guest
    addMoney(role, 'diamonds', 100)
    addMoney(role, 'boundDiamonds', 30)
    give(player, [[strengthStone, 1500]])
    expect(pay(player, { anyDiamonds: 50, things: [[strengthStone, 1501]] })).toBe(false)
    expect(pay(player, { anyDiamonds: 131, things: [[strengthStone, 1]] })).toBe(false)
    expect([countMoney(role, 'anyDiamonds'), count(strengthStone)]).toEqual([130, 1500])
    expect(pay(player, { anyDiamonds: 50, things: [[strengthStone, 1200]] })).toBe(true)
    expect([countMoney(role, 'diamonds'), countMoney(role, 'boundDiamonds')]).toEqual([80, 0])
    expect(count(strengthStone)).toBe(300)
    addMoney(role, 'copper', 900)
    const needs = [copper, strengthStone, copper].map(id => [id, 200])
    expect([pay(player, { things: needs }), pay(player, { things: needs })]).toEqual([true, false])
    expect([countMoney(role, 'copper'), count(strengthStone)]).toEqual([500, 100])
    expect(() => pay(player, { copper: -5 })).toThrow(RangeError)
  })

  test('are not taken when the bag has no room for the goods, but money and experience need no room', () => {
    const { role, player } = guest
    fillBags()
    addMoney(role, 'copper', 10)
    expect(trade(player, { copper: 10 }, [[SHOES, 1]])).toBe(false)
    expect(countMoney(role, 'copper')).toBe(10)
    expect(
      trade(player, { copper: 10 }, [
        [boundDiamond, 5],
        [experience, 7],
      ]),
    ).toBe(true)
    expect([countMoney(role, 'copper'), countMoney(role, 'boundDiamonds'), role.self.exp]).toEqual([0, 5, 7])
  })
})

test.each(['diamonds', 'copper', 'honour'] as const)(
  'the client never reads a large amount of %s as a negative one',
  kind => {
    const { role, player } = guest
    for (let i = 0; i < 3; i++) changeMoney(player, kind, 1_500_000_000)
    const purse = new MoneyRecord().readFrom(guest.hear(ProtocolCodes.MONEY_UPDATE).at(-1)!)
    expect(purse.amounts).toEqual(role.self.money.amounts)
    expect(pay(player, { [kind]: 2_000_000_000 })).toBe(true)
  },
)

test('a player without room for a gift is told which of his bags is full', () => {
  fillBags()
  const tip = vi.spyOn(guest.player, 'tip')
  expect(give(guest.player, [[strengthStone, 1]])).toBe(true)
  expect(give(guest.player, [[SHOES, 1]])).toBe(false)
  expect(tip.mock.calls).toEqual([['背包已满，请先清理装备']])
})

test('gifts are sent by mail when the bag is full or the player is offline', () => {
  const { role } = guest
  const mail = { title: '奖励', text: '请查收。' }
  deliver(role, [[SHOES, 1, 3]], mail)
  expect(role.inventory.listAll().find(item => item.qhLevel === 3)?.templateId).toBe(SHOES)
  fillBags()
  deliver(role, [[SHOES, 1]], mail)
  guest.leave()
  deliver(role, [[copper, 5]], mail)
  expect(mailsOf(role)).toMatchObject([
    { ...mail, gifts: [[SHOES, 1]], isTaken: false, sentAt: NOON / 1000 },
    { gifts: [[copper, 5]] },
  ])
})

describe('a purchase', () => {
  const rows = rowsOf(ShopTemplateInfo)
  const potions = rows.find(row => row.templateId === items.healingPotion)!
  const limited = rowsOf(ShopLimitTemplateInfo)
  const buy = (row: { id: number }, number = 1) => {
    guest.post(buyRequest, { shopItemId: row.id, count: number })
    return guest.hear(buyReply).map(({ isDone }) => isDone)
  }

  test('gives the goods for their price, and tasks can count it', () => {
    const actions: unknown[] = []
    world.actionDone.listen((_player, ...action) => actions.push(action))
    addMoney(guest.role, 'boundDiamonds', 7)
    const before = count(items.healingPotion)
    expect([buy(potions, 3), buy(potions, 1)]).toEqual([[1], [0]])
    expect(count(items.healingPotion)).toBe(before + 3 * potions.amount)
    expect([countMoney(guest.role, 'boundDiamonds'), actions]).toEqual([1, [['purchase', potions.id, 1]]])
  })

  test.each([0, -1, 1000, 2 ** 31 - 1])('of %i pieces is refused', number => {
    addMoney(guest.role, 'boundDiamonds', 1e9)
    expect(buy(potions, number)).toEqual([0])
    expect(countMoney(guest.role, 'boundDiamonds')).toBe(1e9)
  })

  test('is refused above the daily limit and on other weekdays', () => {
    addMoney(guest.role, 'diamonds', 1e6)
    const today = limited.find(row => row.weekDay === 3)!
    const tomorrow = limited.find(row => row.weekDay === 4)!
    expect([
      buy(tomorrow),
      buy(today, today.limitBuyCount + 1),
      buy(today, today.limitBuyCount),
      buy(today),
    ]).toEqual([[0], [0], [1], [0]])
    expect(bought(today)).toEqual([{ shopItemId: today.id, count: today.limitBuyCount }])
    world.calendar.skipTo(NOON / 1000 + 86400)
    expect(bought(today)).toEqual([{ shopItemId: today.id, count: 0 }])
    expect([buy(today), buy(tomorrow)]).toEqual([[0], [1]])
    vi.spyOn(tomorrow, 'limitBuyCount', 'get').mockReturnValue(0)
    expect(buy(tomorrow)).toEqual([0])
  })
})

test('the data after the login is sent in the order that the client needs', () => {
  guest.heard.length = 0
  guest.ask(ProtocolCodes.SELF_DATA_REQUEST)
  const told = guest.heard.map(({ code }) => code)
  const { MONEY_UPDATE, ITEM_PLACE_UPDATE, TITLE_LIST_UPDATE, SHOP_INFOS, TASK_UPDATE } = ProtocolCodes
  const order = [MONEY_UPDATE, ITEM_PLACE_UPDATE, TITLE_LIST_UPDATE, SHOP_INFOS, TASK_UPDATE]
  expect(told.filter(code => (order as number[]).includes(code))).toEqual(order)
  expect(told.at(-1)).toBe(TASK_UPDATE)
})

test('the client is told the total payments up to each of the last three midnights', () => {
  const { calendar, clock } = world
  for (const amount of [60, 300, 980]) {
    addMoney(guest.role, 'recharged', amount)
    calendar.skipTo(clock.seconds + 86400)
  }
  const scores = guest.role.self.money.chongZhiScore.map(({ day, score }) => [day, score])
  expect(scores).toEqual([
    [1, 1340],
    [2, 360],
    [3, 60],
  ])
  expect(guest.hear(ProtocolCodes.MONEY_UPDATE)).toHaveLength(3)
})
