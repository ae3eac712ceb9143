import { beforeEach, expect, test } from 'vitest'
import { Clock, DAY } from '../../sandbox/server/Clock'
import { HOME_SERVER } from '../../sandbox/server/gameServers'
import { give } from '../../sandbox/server/goods'
import type { Gift } from '../../sandbox/server/Inventory'
import { addMoney, countMoney, type Money, moneyOfType } from '../../sandbox/server/money'
import { findItemRow, rowsOf } from '../../sandbox/server/rows'
import { World } from '../../sandbox/server/World'
import { ExchangeTemplateTypeInfo } from '../../src/data/templates/ExchangeTemplateList'
import { FamilyTreasuresBoxTemplateInfo } from '../../src/data/templates/FamilyTreasuresBoxTemplateList'
import { LuckyTreasureTemplateInfo } from '../../src/data/templates/LuckyTreasureTemplateList'
import { ShopLimitTemplateInfo, ShopTemplateInfo } from '../../src/data/templates/ShopTemplateList'
import { getEarlyPrice } from '../../src/features/club/treasureRules'
import { blessingReply, openEnvelopeRequest } from '../../src/features/events/eventMessages'
import { buyRequest } from '../../src/features/shop/StatMessageSender'
import { claimBoxRequest, drawRequest, exchangeRequest } from '../../src/features/welfare/welfareMessages'
import { Buyer } from '../support/Buyer'
import { FaultReport } from '../support/FaultReport'
import { NOON } from '../support/noon'

const DAYS = 14
const START_DIAMONDS = 100_000
/** A level at which every shop sells. */
const HIGH_LEVEL = 100
/** How many of an item the shop sells at once. */
const MAX_PURCHASE = 99
/** The lucky treasure has two rounds with different prizes. The second one begins on the second day of the test. */
const TREASURE_ROUNDS = [1, 2]
/** Each item is bought so many times, because nine tokens pay for ten draws of the lucky treasure. */
const PURCHASES = 9
const TEN_DRAWS = 2
const ENVELOPES_PER_BLESSING = 3
const ADVICE =
  'Prices are in sandbox/content/templates/shop/shops.ts, the contents of boxes in sandbox/content/boxes.ts.'

let world: World

/** The random numbers go up in steps of a tenth, so each result comes as often as it should. */
beforeEach(() => {
  let turn = 0
  world = Object.assign(new World(new Clock(NOON)), { random: () => (turn++ % 10) / 10 })
})

/**
 * Turns all items into money, as far as possible: uses them for draws and exchanges, opens the boxes, sells the rest.
 */
function cashIn(buyer: Buyer) {
  const { inventory } = buyer.role
  for (const { needItemId, tenFee, itemList } of rowsOf(LuckyTreasureTemplateInfo)) {
    while (inventory.count(needItemId) >= tenFee) buyer.post(drawRequest, { kind: TEN_DRAWS })
    for (const i of itemList.keys()) buyer.post(claimBoxRequest, { index: i + 1 })
  }
  const exchanges = rowsOf(ExchangeTemplateTypeInfo).flatMap(({ exchangeInfoList }) => exchangeInfoList)
  for (const { id } of exchanges) buyer.post(exchangeRequest, { id, count: 1 })
  buyer.openBoxes()
  for (const { kind } of buyer.hear(blessingReply)) {
    for (let i = 0; i < ENVELOPES_PER_BLESSING; i++) buyer.post(openEnvelopeRequest, { kind })
  }
  for (const { id, count } of inventory.listAll()) buyer.sell(id, count)
}

const isDiamonds = (money: Money) => money === 'diamonds' || money === 'boundDiamonds'

/**
 * Returns how much money of one kind a player gets for these items, if he buys each `PURCHASES` times. Bound diamonds
 * count as diamonds.
 */
function countReturn(things: readonly Gift[], money: Money) {
  const buyer = new Buyer(world)
  buyer.role.self.money.amounts.fill(0)
  const purchases = things.map(([id = 0, count = 0]) => [id, count * PURCHASES])
  give(buyer.player, purchases)
  cashIn(buyer)
  buyer.leave()
  return countMoney(buyer.role, isDiamonds(money) ? 'anyDiamonds' : money)
}

test('no item in a shop brings back as much money as it costs', () => {
  const faults = new FaultReport()
  for (const round of TREASURE_ROUNDS) {
    for (const { id, templateId, amount, price, payType } of rowsOf(ShopTemplateInfo)) {
      const money = moneyOfType(payType)
      const income = countReturn([[templateId, amount]], money)
      if (income < price * PURCHASES) continue
      const name = `shop row ${id}, ${findItemRow(templateId)?.name}`
      const result = `${PURCHASES} purchases cost ${price * PURCHASES} ${money} and bring back ${income}`
      faults.add(name, `${result}, in round ${round} of the lucky treasure`)
    }
    world.calendar.skipTo(world.clock.seconds + DAY)
  }
  faults.expectNone(ADVICE)
})

test('a club treasure brings fewer diamonds than it costs to buy or to speed up', () => {
  const faults = new FaultReport()
  for (const { name, common_award, wabao_cost, need_time, cost_per_10 } of rowsOf(
    FamilyTreasuresBoxTemplateInfo,
  )) {
    const income = countReturn(common_award, 'diamonds') / PURCHASES
    const speedUpPrice = getEarlyPrice(need_time, cost_per_10)
    if (income >= wabao_cost) faults.add(name, `costs ${wabao_cost} diamonds and brings ${income}`)
    if (income >= speedUpPrice)
      faults.add(name, `can be sped up for ${speedUpPrice} diamonds and brings ${income}`)
  }
  faults.expectNone('The treasures are in sandbox/content/templates/club.')
})

test('a player who buys everything that brings diamonds has fewer of them after two weeks', () => {
  const sources = rowsOf(ShopTemplateInfo).filter(
    ({ templateId, amount }) => countReturn([[templateId, amount]], 'diamonds') > 0,
  )
  expect(sources.length, 'shop rows that bring diamonds back').toBeGreaterThan(0)
  const buyer = new Buyer(world, world.addRole('商人', HOME_SERVER, '商人', 1, HIGH_LEVEL))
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
  const ids = sources.map(({ id }) => id)
  const what = `the diamonds left after buying the shop rows ${ids} for ${DAYS} days. ${ADVICE}`
  expect(countMoney(role, 'anyDiamonds'), what).toBeLessThan(START_DIAMONDS)
})
