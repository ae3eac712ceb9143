import { expect, vi } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import type { ActivePlayer } from '../../../../sandbox/server/Player'
import { FakePlatform, PlatformButton } from '../../../../tests/support/FakePlatform'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { recharge } from '../../../../tests/support/recharge'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'

/** Waits for the payment panel and closes it. */
async function leavePayPanel(game: Game) {
  await game.see('¥ 648')
  await game.press('closeBtn')
  await game.until('the closing of the payment panel', () => !game.texts().includes('¥ 648'))
}

/** Presses a button twice in a row, if it is still there. */
async function pressTwice(game: Game, name: string) {
  await game.press(name)
  const again = game.find(name)
  if (again) new Finger().press(again)
  await game.step(30)
}

const openReturnGift = (game: Game) => new Traveller(game).scene.scenePanelController.showReturnGiftPanel()
const count = (player: ActivePlayer, thing: number) => player.role.inventory.count(thing)

const platform = new FakePlatform()

play(
  '98 yuan on a server’s first day unlock two gifts, claimed one after the other',
  async game => {
    game.world.calendar.setServerDay(1)
    const player = await platform.enter(game, '云中鹤')
    const boxes = count(player, items.goldenBox)
    await game.openTab(PanelTabType.openLeiChong)
    await game.see('60钻石')
    await game.step(60)
    await game.photograph('first-day-recharge')
    await game.press('rechargeBtn')
    await game.pressText('¥ 98')
    await platform.press(game, PlatformButton.pay)
    await leavePayPanel(game)

    await game.openTab(PanelTabType.openLeiChong)
    await game.see('300钻石')
    await game.step(30)
    await game.photograph('first-day-claim')
    await pressTwice(game, 'rechargeBtn')
    expect(count(player, items.goldenBox) - boxes).toBe(1)
    await game.doubleTap(game.find('rechargeBtn')!)
    await game.step(60)
    expect(count(player, items.goldenBox) - boxes).toBe(3)
    // The button now opens the payment, but not for the second tap.
    await game.press('rechargeBtn')
    await game.pressText('¥ 30')
    await platform.press(game, PlatformButton.pay)
    await leavePayPanel(game)

    await game.openTab(PanelTabType.openLeiChong)
    await game.press('rechargeBtn')
    await game.until('the closing of the window', () => !game.find('rechargeBtn'))
    await game.openTab(PanelTabType.openLeiChong)
    await game.step(5)
    expect(game.texts()).not.toContain('齐天大圣')
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)

play('first-day recharge gifts that were not claimed are sent by mail', async game => {
  game.world.calendar.setServerDay(1)
  const player = await game.enter('云中鹤')
  recharge(player, 98)
  await game.skip(13)
  await game.until('both claims', () =>
    [10201, 10202].every(id => gameData.openInfo.getSelfInfoById(id)?.count),
  )
  new Traveller(game).scene.scenePanelController.showMailPanel()
  await game.see('齐天大圣')
  await game.step(60)
  await game.photograph('first-day-mails')
  const trims = count(player, items.fashionTrim)
  await game.pressText('一键领取')
  await game.until('the clothes', () => count(player, items.fashionTrim) === trims + 40)
})

play('daily recharge gifts can be claimed on the day of the payment', async game => {
  const player = await game.enter('云中鹤')
  const open = () => facade.dispatcher.tell(EventNames.panel_open_dailyFirst)
  open()
  await game.step(60)
  await game.photograph('daily-recharge')
  await game.press('rechargeBtn')
  await leavePayPanel(game)
  recharge(player, 30)
  open()
  const copper = player.role.self.money.amounts[2]!
  await game.step(30)
  await pressTwice(game, 'rechargeBtn')
  expect(player.role.self.money.amounts[2]! - copper).toBe(20_000)
  await game.pressText('累充30元奖励')
  await game.step(20)
  await game.photograph('daily-recharge-claim')
  await game.press('rechargeBtn')
  await game.step(20)
  expect(player.role.self.money.amounts[2]! - copper).toBe(60_000)
  await game.pressText('累充68元奖励')
  await game.see('38')
  await game.skip(13)
  await game.until('the closing at midnight', () => !game.find('rechargeBtn'))
})

play('a returning player can claim a gift, and a double one after a payment', async game => {
  const first = await game.enter('云中鹤')
  const { role } = first
  facade.sdk.logout()
  await game.until('the empty world', () => game.world.players.size === 0)
  await game.skip(72)
  const player = await game.enter('云中鹤')
  openReturnGift(game)
  await game.step(60)
  await game.photograph('return-gift')
  const stones = count(player, items.strengthStone)
  await pressTwice(game, 'leftBtn')
  const gift = count(player, items.strengthStone) - stones
  expect(gift).toBe(5 * (role.self.xianwei - 1))
  await game.press('rightBtn')
  await leavePayPanel(game)
  recharge(player, 6)
  openReturnGift(game)
  await game.step(20)
  await pressTwice(game, 'rightBtn')
  expect(count(player, items.strengthStone) - stones).toBe(3 * gift)
  await game.photograph('return-gift-taken')
  await game.skip(13)
  await game.until('the closing at midnight', () => !game.find('rightBtn'))
})

play('the buttons of the return gift do nothing for a player whose rank has no gift', async game => {
  await game.enter('新人')
  const receive = vi.spyOn(game.world, 'receive')
  openReturnGift(game)
  await game.step(30)
  receive.mockClear()
  await game.press('leftBtn')
  await game.press('rightBtn')
  await game.step(5)
  expect(receive).not.toHaveBeenCalled()
  expect(game.find('rightBtn')).not.toBeNull()
})
