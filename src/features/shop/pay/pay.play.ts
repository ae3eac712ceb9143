import { expect } from 'vitest'
import { countMoney } from '../../../../sandbox/server/money'
import { hearTips } from '../../../../tests/support/hearTips'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { Platform, PlatformButton } from '../../../../tests/support/Platform'
import { play } from '../../../../tests/support/play'
import { recharge } from '../../../../tests/support/recharge'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import { Money } from '../../../ui/common/pay'

const { pay: PAY, leave: LEAVE } = PlatformButton

const GIFT = 100
/** Its page in the window of the welfare. */
const MONTH_CARD = 3

const platform = new Platform()

play(
  'diamonds are bought with real money, once for each payment',
  async game => {
    const { role } = await platform.enter(game, '云中鹤')
    const diamonds = countMoney(role, 'diamonds')
    facade.dispatcher.tell(EventNames.panel_open_payPanel)
    await game.see('¥ 648')
    await game.step(30)
    await game.photograph('pay')

    // Two packs at once: one page.
    await game.pressText('¥ 198')
    await game.pressText('¥ 328')
    expect(platform.questions.length).toBe(1)
    await game.see('请稍候')
    expect(await platform.press(game, PAY)).toContain('198元')
    expect(countMoney(role, 'diamonds') - diamonds).toBe(1980 * 2)
    // The VIP line says what the next level takes now: 5000 in all.
    await game.see('1070')
    expect([role.self.vipLevel, gameData.selfPlayerInfo!.vipLevel]).toEqual([4, 4])

    // Who leaves the platform's page pays nothing, and may go on.
    await game.pressText('¥ 6')
    await platform.press(game, LEAVE)
    expect(countMoney(role, 'diamonds') - diamonds).toBe(1980 * 2)
    for (let i = 0; i < 2; i++) {
      await game.pressText('¥ 648')
      await platform.press(game, PAY)
    }
    // His account there holds no more, and he reads so.
    await game.pressText('¥ 648')
    await platform.press(game, PAY)
    expect(await platform.press(game, 0)).toBe('平台账户余额不足')
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)

play('a build without a platform says at each price that nobody can pay there', async game => {
  await game.enter('云中鹤')
  const tips = hearTips()
  await game.openTab(PanelTabType.welfare, MONTH_CARD)
  await game.press('payBtn')
  facade.dispatcher.tell(EventNames.panel_open_payPanel)
  await game.pressText('¥ 98')
  facade.dispatcher.tell(EventNames.welfare_ZhuanShuShowBuyView, GIFT)
  await game.press('buyBtn')
  expect(tips).toEqual(Array(3).fill('当前版本不支持充值'))
})

play('only the first purchase of a pack has its bonus, however many follow', async game => {
  const player = await game.enter()
  facade.dispatcher.tell(EventNames.panel_open_payPanel)
  await game.until('the bonus', () => game.find('awardFlag'))
  for (const { price } of gameData.allTemplates.payTemplateList.getRechargeList()) {
    for (let i = 0; i < 256; i++) recharge(player, price)
  }
  await game.step(30)
  expect(game.find('awardFlag')).toBeNull()
})

play(
  'what was paid for belongs to the role that bought it, whoever plays by then',
  async game => {
    const first = (await platform.enter(game, '云中鹤')).role
    const openPack = async () => {
      facade.dispatcher.tell(EventNames.panel_open_payPanel)
      await game.pressText('¥ 98')
    }
    await openPack()
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    const { role } = await platform.enter(game, '听雪楼主')
    const money = () => [first, role].map(each => countMoney(each, 'diamonds'))
    const before = money()
    await platform.press(game, PAY)
    expect(money()).toEqual([before[0]! + 1960, before[1]])
    // The page is closed, and he can pay, too.
    await openPack()
    await platform.press(game, PAY)
    expect(money()).toEqual([before[0]! + 1960, before[1]! + 1960])
    expect(gameData.selfPlayerInfo!.vipLevel).toBe(role.self.vipLevel)
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)

play(
  'who loses the line while he pays finds what he bought when he is back',
  async game => {
    const player = await platform.enter(game, '云中鹤')
    const before = countMoney(player.role, 'diamonds')
    facade.dispatcher.tell(EventNames.panel_open_payPanel)
    await game.pressText('¥ 30')
    player.close()
    await game.see('服务器连接断开')
    await platform.press(game, PAY)
    await game.press('btn1__1')
    await game.see('选择角色')
    await game.press('enterBtn')
    const { role } = await game.until('the world', () => game.world.playing()[0])
    await game.arrive()
    expect(countMoney(role, 'diamonds')).toBe(before + 600)
    await game.until('his purchases', () => gameData.welfareInfo.firsRechargeList.get(2) === 1)
    expect(gameData.selfPlayerInfo!.vipLevel).toBe(4)
    expect(gameData.selfPlayerInfo!.moneyInfo.getMoneyCountByType(Money.diamonds)).toBe(before + 600)
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)

play(
  'an exclusive gift can be paid for as often as it is offered',
  async game => {
    const player = await platform.enter(game, '云中鹤')
    const { role } = player
    const { zhuanShuGiftList } = gameData.welfareInfo
    const gift = gameData.allTemplates.payTemplateList.getInfoById(GIFT)!
    facade.dispatcher.tell(EventNames.welfare_ZhuanShuShowBuyView, gift.id)
    await game.see(`¥ ${gift.price}`)
    await game.step(30)
    await game.photograph('gift')
    const [[item = 0, count = 0] = []] = gift.award
    const before = role.inventory.count(item)
    const answer = holdAnswers(player)
    await game.press('buyBtn')
    await platform.press(game, PAY)
    // On a slow line the server has not told yet that it was the last one, and he opens the window anew.
    await game.press('closeBtn')
    facade.dispatcher.tell(EventNames.welfare_ZhuanShuShowBuyView, gift.id)
    await game.press('buyBtn')
    await game.see('该物品已售罄')
    expect(platform.questions).toEqual([])
    answer()
    await game.step(30)
    expect(zhuanShuGiftList.get(gift.id)).toBe(gift.limitCount)
    expect(role.inventory.count(item)).toBe(before + count)
    await game.press('buyBtn')
    await game.see('该物品已售罄')
    expect(platform.questions).toEqual([])

    // Its tile has counted down to midnight.
    await game.skip(13)
    await game.until('another one', () => zhuanShuGiftList.get(gift.id) === 0)
    facade.dispatcher.tell(EventNames.welfare_ZhuanShuShowBuyView, gift.id)
    await game.press('buyBtn')
    await platform.press(game, PAY)
    expect(role.inventory.count(item)).toBe(before + 2 * count)
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)

play(
  'the month card is not sold again before the server has told of it',
  async game => {
    const player = await platform.enter(game, '云中鹤')
    const openPage = async () => {
      facade.layerManager.uiPanelContainer!.close()
      await game.step()
      await game.openTab(PanelTabType.welfare, MONTH_CARD)
      await game.until('the page', () => game.find('titileBg'))
    }
    const isSold = () => game.find('payBtn') !== null
    await openPage()
    const answer = holdAnswers(player)
    await game.press('payBtn')
    await platform.press(game, LEAVE)
    expect(isSold()).toBe(true)
    await game.press('payBtn')
    await platform.press(game, PAY)
    expect([isSold(), game.find('priceLabel1')]).toEqual([false, null])
    await game.see('请稍候')
    await game.photograph('month-card-paid')
    await openPage()
    expect(isSold()).toBe(false)
    answer()
    await game.see('月度好礼剩余30天')
    // The next role has none.
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await platform.enter(game, '听雪楼主')
    await openPage()
    expect(isSold()).toBe(true)
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)

play('a server’s first day offers more diamonds for the same money', async game => {
  game.world.calendar.openOn(1)
  await game.enter('云中鹤')
  await game.step(30)
  new Traveller(game).scene.scenePanelController.showPrePayPanel()
  await game.step(30)
  await game.see('预充送钻')
  await game.photograph('pre-pay')
  await game.press('btnPay')
  await game.see('¥ 648')
})
