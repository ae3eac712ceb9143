import { expect, test, vi } from 'vitest'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { NOON } from '../../tests/support/noon'
import { items } from '../content/ids'
import { Clock } from './Clock'
import { Guest } from './Guest'
import { mailsOf } from './mails'
import { countMoney } from './money'
import { PayService } from './PayService'
import { World } from './World'

const DIAMONDS = 1
/** The payment type of the most expensive exclusive gift. */
const GIFT = 12
const LATE = 2000

function open() {
  const clock = new Clock(NOON)
  const world = new World(clock)
  const { role } = new Guest(world)
  const service = new PayService(clock, world)
  const report = (bill: string, type: number, price: number) =>
    service.addBill(new URLSearchParams({ o: bill, tp: String(type), m: String(price) }))
  const pay = (bill: string, price: number) => {
    const values = { role: String(role.id), account: '客人', price: String(price), bill }
    return service.pay(new URLSearchParams(values))
  }
  return { clock, role, report, pay, diamonds: () => countMoney(role, 'diamonds') }
}

test('a bill is charged once, also when it arrives after the payment, and a payment without a bill is refused', async () => {
  const { clock, role, report, pay, diamonds } = open()
  const before = diamonds()
  const early = pay('a', 98)
  clock.advance(LATE)
  report('a', DIAMONDS, 98)
  expect([await early, await pay('a', 98)]).toEqual([undefined, undefined])
  expect(diamonds()).toBe(before + 1960)
  // VIP level 3 needs exactly this amount.
  expect(role.self.vipLevel).toBe(3)

  report('b', DIAMONDS, 6)
  expect(await pay('b', 648)).toBe('订单无效')
  const unknown = pay('c', 98)
  clock.advance(2 * LATE)
  expect(await unknown).toBe('订单无效')
  expect(diamonds()).toBe(before + 1960)
})

test('a gift that is sold out is refused before the account is charged, and a gift for a full bag comes by mail', async () => {
  const { role, report, pay } = open()
  const buy = (bill: string, type: number, price: number) => {
    report(bill, type, price)
    return pay(bill, price)
  }
  vi.spyOn(role.inventory, 'findFullBag').mockReturnValue(CommonStaticType.bagType_common)
  expect(await buy('a', GIFT, 198)).toBeUndefined()
  expect(mailsOf(role).flatMap(({ gifts }) => gifts)).toContainEqual([items.godIron, 180])
  expect(await buy('b', GIFT, 198)).toBe('该礼包已售罄')
  // The account has 2000 yuan: that is only enough because the refused gift was not charged.
  expect(await buy('c', DIAMONDS, 648)).toBeUndefined()
  expect(await buy('d', DIAMONDS, 648)).toBeUndefined()
  expect(await buy('e', DIAMONDS, 328)).toBeUndefined()
  expect(await buy('f', DIAMONDS, 198)).toBe('平台账户余额不足')
  expect(await buy('g', DIAMONDS, 98)).toBeUndefined()
})
