import { expect } from 'vitest'
import { addMoney, countMoney } from '../../../../sandbox/server/money'
import { Finger } from '../../../../tests/support/Finger'
import { MenuDriver } from '../../../../tests/support/MenuDriver'
import { play } from '../../../../tests/support/play'
import { recharge } from '../../../../tests/support/recharge'
import { PanelTabType } from '../../../data/PanelTabType'
import type { QVImageView } from '../../../ui/widgets/QVImageView'
import type { QVListView } from '../../../ui/widgets/QVListView'

const MOST = 12

play('the gift of each VIP level can be claimed once', async game => {
  const player = await game.enter('云中鹤')
  const { icons } = new MenuDriver(game).menu
  const hasRedDot = () => icons.get('vip')!.hasRedDot
  expect(hasRedDot()).toBe(false)
  recharge(player, 328)
  await game.until('a red dot', hasRedDot)
  const before = countMoney(player.role, 'boundDiamonds')
  const gained = () => countMoney(player.role, 'boundDiamonds') - before
  await game.openTab(PanelTabType.vip)
  await game.step(60)
  await game.photograph('vip')
  const take = async () => {
    const button = game.find('receiveBrn')!
    await game.press(button)
    new Finger().press(button)
    await game.step(60)
  }
  await take()
  // The second press must not claim the gift of the next level, which is shown by then.
  expect(gained()).toBe(400)
  await take()
  expect([gained(), hasRedDot()]).toEqual([900, false])
  expect(game.find<QVImageView>('receiveBrn')!.isTouchEnabled()).toBe(false)
})

play('the list of VIP privileges stands at its top after every swipe', async game => {
  await game.enter('云中鹤')
  await game.openTab(PanelTabType.vip)
  await game.step(30)
  const list = game.find<QVListView>('itemListView')!
  const { x, y } = list.toScene({ x: list.getShowWidth() / 2, y: list.getShowHeight() / 2 })
  for (const way of [-200, -200, 200, 200, 200]) {
    new Finger()
      .down(x, y)
      .move([x + way / 2, y + 20], [x + way, y + 60])
      .up(x + way, y + 60)
    await game.step(30)
    const [first] = list.getItems()
    const top = list.getContentSp().y + first!.y + first!.height
    expect(list.getShowHeight() - top).toBe(list.getItemsMargin())
  }
})

play('swipes turn through all VIP levels, and stop at the first and at the last', async game => {
  const player = await game.enter('云中鹤')
  await game.openTab(PanelTabType.vip)
  const swipe = async (way: number) => {
    new Finger()
      .down(600, 330)
      .move([600 + way / 2, 330], [600 + way, 330])
      .up(600 + way, 330)
    await game.step(5)
  }
  for (let i = 0; i < MOST; i++) await swipe(-200)
  expect(game.texts()).toContain(`VIP${MOST}`)
  for (let i = 0; i < MOST; i++) await swipe(200)
  expect(game.texts()).toContain('VIP0')
  addMoney(player.role, 'recharged', 500_000)
  recharge(player, 6)
  await game.see('您当前的VIP已经满级')
  await game.step(30)
  await game.photograph('vip-top')
  expect(game.texts()).not.toContain(`VIP${MOST + 1}`)
})
