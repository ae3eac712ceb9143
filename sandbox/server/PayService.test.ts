import { expect, test, vi } from 'vitest'
import { NOON } from '../../tests/support/noon'
import { items } from '../content/ids'
import { Clock } from './Clock'
import { Guest } from './Guest'
import { lettersOf } from './letters'
import { countMoney } from './money'
import { PayService } from './PayService'
import { World } from './World'

const DIAMONDS = 1
/** Of the dearest exclusive gift. */
const GIFT = 12
const LATE = 2000

function open() {
  const clock = new Clock(NOON)
  const world = new World(clock)
  const { role } = new Guest(world)
  const service = new PayService(clock, world)
  const report = (bill: string, type: number, price: number) =>
    service.note(new URLSearchParams({ o: bill, tp: String(type), m: String(price) }))
  const pay = (bill: string, price: number) => {
    const values = { role: String(role.id), account: '客人', price: String(price), bill }
    return service.pay(new URLSearchParams(values))
  }
  return { clock, role, report, pay, diamonds: () => countMoney(role, 'diamonds') }
}

test('a bill is paid once, also when its report is late; one that is not reported costs nothing', async () => {
  const { clock, role, report, pay, diamonds } = open()
  const before = diamonds()
  const early = pay('a', 98)
  clock.advanceTo(clock.time + LATE)
  report('a', DIAMONDS, 98)
  expect([await early, await pay('a', 98)]).toEqual([undefined, undefined])
  expect(diamonds()).toBe(before + 1960)
  // It is exactly what the third level asks for.
  expect(role.self.vipLevel).toBe(3)

  report('b', DIAMONDS, 6)
  expect(await pay('b', 648)).toBe('订单无效')
  const unknown = pay('c', 98)
  clock.advanceTo(clock.time + 2 * LATE)
  expect(await unknown).toBe('订单无效')
  expect(diamonds()).toBe(before + 1960)
})

test('a gift that is sold out is refused before the account is charged, and a full bag gets a letter', async () => {
  const { role, report, pay } = open()
  const buy = (bill: string, type: number, price: number) => {
    report(bill, type, price)
    return pay(bill, price)
  }
  vi.spyOn(role.inventory, 'hasRoomFor').mockReturnValue(false)
  expect(await buy('a', GIFT, 198)).toBeUndefined()
  expect(lettersOf(role).flatMap(({ gifts }) => gifts)).toContainEqual([items.godIron, 180])
  expect(await buy('b', GIFT, 198)).toBe('该礼包已售罄')
  // 2000 yuan are on the account: these fit only because the second gift took nothing.
  expect(await buy('c', DIAMONDS, 648)).toBeUndefined()
  expect(await buy('d', DIAMONDS, 648)).toBeUndefined()
  expect(await buy('e', DIAMONDS, 328)).toBeUndefined()
  expect(await buy('f', DIAMONDS, 198)).toBe('平台账户余额不足')
  expect(await buy('g', DIAMONDS, 98)).toBeUndefined()
})
