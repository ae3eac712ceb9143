import { expect } from 'vitest'
import { countMoney } from '../../../../sandbox/server/money'
import { Finger } from '../../../../tests/support/Finger'
import { play } from '../../../../tests/support/play'
import { PanelTabType } from '../../../data/PanelTabType'

play('a login gift is free on its day and costs 20 diamonds later', async game => {
  const player = await game.enter('云中鹤')
  const { role } = player
  await game.openTab(PanelTabType.loginGift)
  await game.step(60)
  await game.photograph('login-gift')
  const before = countMoney(role, 'anyDiamonds')
  // The server opened yesterday.
  await game.pressText('领取')
  new Finger().press(game.find('OKBtn')!)
  await game.until('one stamp', () => !game.texts().includes('领取'))
  await game.pressText('补签')
  await game.see('20钻石')
  await game.pressText('确定')
  await game.until('another stamp', () => !game.texts().includes('补签'))
  await game.photograph('login-gift-taken')
  // The two gifts contain 100 and 50 diamonds.
  expect(countMoney(role, 'anyDiamonds') - before).toBe(150 - 20)
  await game.skip(13)
  await game.until('a closed window', () => !game.find('loginGift') && !game.texts().includes('登录有礼'))
  await game.openTab(PanelTabType.loginGift)
  await game.see('领取')
})

play('the player is asked to pay if a gift’s day ends while the window is open', async game => {
  // A server's days count from the hour at which it opened.
  game.world.openTime += 12.5 * 3600
  const player = await game.enter('云中鹤')
  const before = countMoney(player.role, 'anyDiamonds')
  await game.openTab(PanelTabType.loginGift)
  await game.see('领取')
  await game.skip(1)
  await game.pressText('领取')
  await game.see('20钻石')
  await game.pressText('取消')
  await game.step(30)
  expect(countMoney(player.role, 'anyDiamonds')).toBe(before)
})
