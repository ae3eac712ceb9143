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
import { cifuRequest, cifuStateReply } from '../../src/features/events/eventMessages'
import { buyRequest } from '../../src/features/shop/StatMessageSender'
import { drawAwardRequest, drawRequest, exchangeRequest } from '../../src/features/welfare/welfareMessages'
import { Buyer } from '../support/Buyer'
import { NOON } from '../support/noon'

const DAY = 24 * 3600
const DAYS = 14
const RICHES = 100_000
const MOST = 99
/** The second one begins on the day after the first day of these tests. */
const ROUNDS = [1, 2]
/** For tokens, ten draws. */
const PIECES = 9
const TEN_DRAWS = 2

let world: World

/** Every chance comes as often as it should: a tenth of the way further each time. */
beforeEach(() => {
  let turn = 0
  world = Object.assign(new World(new Clock(NOON)), { chance: () => (turn++ % 10) / 10 })
})

/** Whatever he has that can become money does. */
function cashIn(buyer: Buyer) {
  const { inventory } = buyer.role
  for (const { needItemId, tenFee, itemList } of rowsOf(LuckyTreasureTemplateInfo)) {
    while (inventory.count(needItemId) >= tenFee) buyer.post(drawRequest, { kind: TEN_DRAWS })
    for (const i of itemList.keys()) buyer.post(drawAwardRequest, { index: i + 1 })
  }
  const exchanges = rowsOf(ExchangeTemplateTypeInfo).flatMap(({ exchangeInfoList }) => exchangeInfoList)
  for (const { id } of exchanges) buyer.post(exchangeRequest, { id, count: 1 })
  buyer.openBoxes()
  for (const { kind } of buyer.hear(cifuStateReply)) {
    for (let i = 0; i < 3; i++) buyer.post(cifuRequest, { kind })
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

/** How much money of a kind so many times the same things bring; diamonds are diamonds, bound or not. */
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

test('nothing that is sold brings back the money that it costs', () => {
  for (const round of ROUNDS) {
    const profits = rowsOf(ShopTemplateInfo).flatMap(row => {
      const back = countReturn([[row.templateId, row.amount]], moneyOfType(row.payType), PIECES)
      return back < row.price * PIECES ? [] : [`${row.id}: ${back} for ${row.price * PIECES}`]
    })
    expect(profits, `round ${round} of the treasure`).toEqual([])
    world.calendar.skipTo(world.clock.seconds + DAY)
  }
})

test('who pays for a treasure of his club, or for the time that it takes, has fewer diamonds than before', () => {
  const profits = rowsOf(FamilyTreasuresBoxTemplateInfo).flatMap(row => {
    const back = countReturn(row.common_award, 'diamonds', PIECES) / PIECES
    const prices = [row.wabao_cost, getEarlyPrice(row.need_time, row.cost_per_10)]
    return prices.filter(price => price <= back).map(price => `${row.name}: ${back} for ${price}`)
  })
  expect(profits).toEqual([])
})

test('two weeks of buying whatever brings diamonds back end with less of them', () => {
  const sources = rowsOf(ShopTemplateInfo).filter(
    ({ templateId, amount }) => countReturn([[templateId, amount]], 'diamonds', PIECES) > 0,
  )
  const buyer = new Buyer(world, world.addRole('商人', 301, '商人', 1, 100))
  const { role } = buyer
  role.self.money.amounts.fill(0)
  addMoney(role, 'diamonds', RICHES)
  for (let day = 1; day <= DAYS; day++) {
    for (const row of sources) {
      const affordable = Math.floor(countMoney(role, moneyOfType(row.payType)) / row.price)
      const most = row instanceof ShopLimitTemplateInfo ? row.limitBuyCount : MOST
      buyer.post(buyRequest, { shopItemId: row.id, count: Math.min(most, affordable) })
    }
    cashIn(buyer)
    world.calendar.skipTo(world.clock.seconds + DAY)
  }
  expect(sources.length).toBeGreaterThan(0)
  expect(countMoney(role, 'anyDiamonds')).toBeLessThan(RICHES)
})
