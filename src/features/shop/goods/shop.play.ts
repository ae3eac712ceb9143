import { expect, vi } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { addMoney, countMoney, sendMoney } from '../../../../sandbox/server/money'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { PanelTabType } from '../../../data/PanelTabType'

const DAY = 86400
const PRICE = 1000

/** Opens the items for honour. The golden box among them can be bought once a day. */
async function openHonour(game: Game) {
  await game.openTab(PanelTabType.shop)
  await game.pressText('荣誉')
  await game.see('金匣')
  await game.step(30)
}

play('a limited item is sold once a day, also with three fast presses', async game => {
  const { role } = await game.enter('云中鹤')
  await game.openTab(PanelTabType.shop)
  await game.step(60)
  await game.photograph('shop')
  await openHonour(game)
  const before = [countMoney(role, 'honour'), role.inventory.count(items.goldenBox)] as const
  await game.pressText('金匣')
  await game.see('购买')
  await game.photograph('shop-count')
  const button = game.find('buyBtn')!
  const { x, y } = button.toScene({ x: button.width / 2, y: button.height / 2 })
  const finger = new Finger()
  for (let i = 0; i < 3; i++) finger.tap(x, y)
  await game.see('购买成功')
  await game.step(60)
  await game.photograph('shop-sold')
  const after = [countMoney(role, 'honour'), role.inventory.count(items.goldenBox)]
  expect(after).toEqual([before[0] - PRICE, before[1] + 1])
  await game.pressText('金匣')
  await game.see('该物品已售罄')

  game.world.calendar.skipTo(game.world.clock.seconds + DAY)
  await game.step(60)
  await game.pressText('金匣')
  await game.until('the keypad', () => game.find('buyBtn'))
})

play('a full bag stops a purchase, and the next role has purchase limits of its own', async game => {
  const { role } = await game.enter('云中鹤')
  const held = () => [countMoney(role, 'honour'), role.inventory.count(items.goldenBox)] as const
  const [honour, boxes] = held()
  const buy = async () => {
    await game.pressText('金匣')
    await game.press('buyBtn')
  }
  await openHonour(game)
  const bags = vi.spyOn(role.inventory, 'findFullBag').mockReturnValue(CommonStaticType.bagType_common)
  await buy()
  await game.see('背包已满，请先清理物品')
  expect(held()).toEqual([honour, boxes])
  bags.mockRestore()
  await buy()
  await game.see('购买成功')
  expect(held()).toEqual([honour - PRICE, boxes + 1])

  // The player logs out while the keypad for the amount is open.
  await game.pressText('神铁')
  await game.until('the keypad', () => game.find('buyBtn'))
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  const other = await game.enter('听雪楼主')
  expect(game.find('buyBtn')).toBeNull()
  addMoney(other.role, 'honour', PRICE)
  sendMoney(other)
  await openHonour(game)
  const before = other.role.inventory.count(items.goldenBox)
  await buy()
  await game.see('购买成功')
  expect(other.role.inventory.count(items.goldenBox)).toBe(before + 1)
})
