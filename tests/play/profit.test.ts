import { beforeEach, expect, test } from 'vitest'
import { Clock } from '../../sandbox/server/Clock'
import { give } from '../../sandbox/server/goods'
import type { Gift } from '../../sandbox/server/Inventory'
import { addMoney, countMoney, type Money, moneyOfType } from '../../sandbox/server/money'
import { rowsOf } from '../../sandbox/server/rows'
import { World } from '../../sandbox/server/World'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { ExchangeTemplateTypeInfo } from '../../src/data/templates/ExchangeTemplateList'
import { FamilyTreasuresBoxTemplateInfo } from '../../src/data/templates/FamilyTreasuresBoxTemplateList'
import { LuckyTreasureTemplateInfo } from '../../src/data/templates/LuckyTreasureTemplateList'
import { ShopLimitTemplateInfo, ShopTemplateInfo } from '../../src/data/templates/ShopTemplateList'
import { getEarlyPrice } from '../../src/features/club/treasureRules'
import { blessingReply, openEnvelopeRequest } from '../../src/features/events/eventMessages'
import { buyRequest } from '../../src/features/shop/StatMessageSender'
import { drawBoxRequest, drawRequest, exchangeRequest } from '../../src/features/welfare/welfareMessages'
import { Buyer } from '../support/Buyer'
import { NOON } from '../support/noon'

const DAY = 24 * 3600
const DAYS = 14
const START_DIAMONDS = 100_000
/** How many of an item the shop sells at once. */
const MAX_PURCHASE = 99
/** The lucky treasure has two rounds with different prizes. The second one begins on the second day of the test. */
const ROUNDS = [1, 2]
/** Each item is bought so many times, because nine tokens pay for ten draws of the lucky treasure. */
const PURCHASES = 9
const TEN_DRAWS = 2

let world: World

/** The random numbers go up in steps of a tenth, so each result comes as often as it should. */
beforeEach(() => {
  let turn = 0
  world = Object.assign(new World(new Clock(NOON)), { random: () => (turn++ % 10) / 10 })
})

/** Turns everything into money that can become money: draws, exchanges, opens and sells it. */
function cashIn(buyer: Buyer) {
  const { inventory } = buyer.role
  for (const { needItemId, tenFee, itemList } of rowsOf(LuckyTreasureTemplateInfo)) {
    while (inventory.count(needItemId) >= tenFee) buyer.post(drawRequest, { kind: TEN_DRAWS })
    for (const i of itemList.keys()) buyer.post(drawBoxRequest, { index: i + 1 })
  }
  const exchanges = rowsOf(ExchangeTemplateTypeInfo).flatMap(({ exchangeInfoList }) => exchangeInfoList)
  for (const { id } of exchanges) buyer.post(exchangeRequest, { id, count: 1 })
  buyer.openBoxes()
  for (const { kind } of buyer.hear(blessingReply)) {
    for (let i = 0; i < 3; i++) buyer.post(openEnvelopeRequest, { kind })
  }
  for (const { id, count } of inventory.listAll()) {
    buyer.ask(ProtocolCodes.ITEM_SELL, out => {
      out.writeNumber(id)
      out.writeByte(0)
      out.writeInt(count)
    })
  }
}

const isDiamonds = (money: Money) => money === 'diamonds' || money === 'boundDiamonds'

/** How much money of one kind a number of the same items brings. Diamonds count together, bound or not. */
function countReturn(things: readonly Gift[], money: Money, times: number) {
  const buyer = new Buyer(world)
  buyer.role.self.money.amounts.fill(0)
  give(
    buyer.player,
    things.map(([id = 0, count = 0]) => [id, count * times]),
  )
  cashIn(buyer)
  buyer.leave()
  return countMoney(buyer.role, isDiamonds(money) ? 'anyDiamonds' : money)
}

test('no item in a shop brings back as much money as it costs', () => {
  for (const round of ROUNDS) {
    const profits = rowsOf(ShopTemplateInfo).flatMap(row => {
      const income = countReturn([[row.templateId, row.amount]], moneyOfType(row.payType), PURCHASES)
      return income < row.price * PURCHASES ? [] : [`${row.id}: ${income} for ${row.price * PURCHASES}`]
    })
    expect(profits, `round ${round} of the treasure`).toEqual([])
    world.calendar.skipTo(world.clock.seconds + DAY)
  }
})

test('a club treasure brings fewer diamonds than it costs to buy or to speed up', () => {
  const profits = rowsOf(FamilyTreasuresBoxTemplateInfo).flatMap(row => {
    const income = countReturn(row.common_award, 'diamonds', PURCHASES) / PURCHASES
    const prices = [row.wabao_cost, getEarlyPrice(row.need_time, row.cost_per_10)]
    return prices.filter(price => price <= income).map(price => `${row.name}: ${income} for ${price}`)
  })
  expect(profits).toEqual([])
})

test('buying everything that brings diamonds back loses diamonds in two weeks', () => {
  const sources = rowsOf(ShopTemplateInfo).filter(
    ({ templateId, amount }) => countReturn([[templateId, amount]], 'diamonds', PURCHASES) > 0,
  )
  const buyer = new Buyer(world, world.addRole('商人', 301, '商人', 1, 100))
  const { role } = buyer
  role.self.money.amounts.fill(0)
  addMoney(role, 'diamonds', START_DIAMONDS)
  for (let day = 1; day <= DAYS; day++) {
    for (const row of sources) {
      const affordable = Math.floor(countMoney(role, moneyOfType(row.payType)) / row.price)
      const limit = row instanceof ShopLimitTemplateInfo ? row.limitBuyCount : MAX_PURCHASE
      buyer.post(buyRequest, { shopItemId: row.id, count: Math.min(limit, affordable) })
    }
    cashIn(buyer)
    world.calendar.skipTo(world.clock.seconds + DAY)
  }
  expect(sources.length).toBeGreaterThan(0)
  expect(countMoney(role, 'anyDiamonds')).toBeLessThan(START_DIAMONDS)
})
