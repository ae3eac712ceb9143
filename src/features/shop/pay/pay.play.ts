import { expect } from 'vitest'
import { countMoney } from '../../../../sandbox/server/money'
import { FakePlatform, PlatformButton } from '../../../../tests/support/FakePlatform'
import { holdAnswers } from '../../../../tests/support/holdAnswers'
import { play } from '../../../../tests/support/play'
import { recharge } from '../../../../tests/support/recharge'
import { recordTips } from '../../../../tests/support/recordTips'
import { Traveller } from '../../../../tests/support/Traveller'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import { Money } from '../../../ui/common/pay'

const { pay: PAY, leave: LEAVE } = PlatformButton

const GIFT = 100
/** Page of the month card in the welfare window. */
const MONTH_CARD_PAGE = 3

const platform = new FakePlatform()

play(
  'each payment of real money buys one pack of diamonds',
  async game => {
    const { role } = await platform.enter(game, '云中鹤')
    const diamonds = countMoney(role, 'diamonds')
    facade.dispatcher.tell(EventNames.panel_open_payPanel)
    await game.see('¥ 648')
    await game.step(30)
    await game.photograph('pay')

    // Pressing two packs at once opens one payment.
    await game.pressText('¥ 198')
    await game.pressText('¥ 328')
    expect(platform.questions.length).toBe(1)
    await game.see('请稍候')
    expect(await platform.press(game, PAY)).toContain('198元')
    expect(countMoney(role, 'diamonds') - diamonds).toBe(1980 * 2)
    // The VIP bar shows what is missing for the next level, which needs 5000 in all.
    await game.see('1070')
    expect([role.self.vipLevel, gameData.selfPlayerInfo!.vipLevel]).toEqual([4, 4])

    // A player who leaves the payment page pays nothing, and can start another payment.
    await game.pressText('¥ 6')
    await platform.press(game, LEAVE)
    expect(countMoney(role, 'diamonds') - diamonds).toBe(1980 * 2)
    for (let i = 0; i < 2; i++) {
      await game.pressText('¥ 648')
      await platform.press(game, PAY)
    }
    // The account on the platform is empty, and the platform says so.
    await game.pressText('¥ 648')
    await platform.press(game, PAY)
    expect(await platform.press(game, 0)).toBe('平台账户余额不足')
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)

play('a build without a platform refuses every payment with a tip', async game => {
  await game.enter('云中鹤')
  const tips = recordTips()
  await game.openTab(PanelTabType.welfare, MONTH_CARD_PAGE)
  await game.press('payBtn')
  facade.dispatcher.tell(EventNames.panel_open_payPanel)
  await game.pressText('¥ 98')
  facade.dispatcher.tell(EventNames.welfare_ZhuanShuShowBuyView, GIFT)
  await game.press('buyBtn')
  expect(tips).toEqual(Array(3).fill('当前版本不支持充值'))
})

play('a pack of diamonds offers a bonus only for its first purchase', async game => {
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
  'a payment belongs to the role that started it, even if another one plays by then',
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
    // The payment page is closed, so the second player can pay as well.
    await openPack()
    await platform.press(game, PAY)
    expect(money()).toEqual([before[0]! + 1960, before[1]! + 1960])
    expect(gameData.selfPlayerInfo!.vipLevel).toBe(role.self.vipLevel)
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)

play(
  'diamonds that were paid during a lost connection arrive after the reconnect',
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
    const { role } = await game.until('the world', () => game.world.activePlayers()[0])
    await game.arrive()
    expect(countMoney(role, 'diamonds')).toBe(before + 600)
    await game.until('his purchases', () => gameData.welfareInfo.firsRechargeList.get(2) === 1)
    expect(gameData.selfPlayerInfo!.vipLevel).toBe(4)
    expect(gameData.selfPlayerInfo!.moneyInfo.getMoneyCountByType(Money.diamonds)).toBe(before + 600)
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)

play(
  'an exclusive gift can be bought until it is sold out, and again the next day',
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
    const releaseAnswers = holdAnswers(player)
    await game.press('buyBtn')
    await platform.press(game, PAY)
    // The server's reply is delayed, so the client itself has to know that the gift is sold out when its window
    // opens again.
    await game.press('closeBtn')
    facade.dispatcher.tell(EventNames.welfare_ZhuanShuShowBuyView, gift.id)
    await game.press('buyBtn')
    await game.see('该物品已售罄')
    expect(platform.questions).toEqual([])
    releaseAnswers()
    await game.step(30)
    expect(zhuanShuGiftList.get(gift.id)).toBe(gift.limitCount)
    expect(role.inventory.count(item)).toBe(before + count)
    await game.press('buyBtn')
    await game.see('该物品已售罄')
    expect(platform.questions).toEqual([])

    // At midnight the gift is on sale again.
    await game.skip(13)
    await game.until('a new gift', () => zhuanShuGiftList.get(gift.id) === 0)
    facade.dispatcher.tell(EventNames.welfare_ZhuanShuShowBuyView, gift.id)
    await game.press('buyBtn')
    await platform.press(game, PAY)
    expect(role.inventory.count(item)).toBe(before + 2 * count)
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)

play(
  'a paid month card is not offered again before the server confirms it',
  async game => {
    const player = await platform.enter(game, '云中鹤')
    const openPage = async () => {
      facade.layerManager.uiPanelContainer!.close()
      await game.step()
      await game.openTab(PanelTabType.welfare, MONTH_CARD_PAGE)
      await game.until('the page', () => game.find('titileBg'))
    }
    const isSold = () => game.find('payBtn') !== null
    await openPage()
    const releaseAnswers = holdAnswers(player)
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
    releaseAnswers()
    await game.see('月度好礼剩余30天')
    // The next role has no month card.
    facade.sdk.logout()
    await game.until('the empty world', () => game.world.players.size === 0)
    await platform.enter(game, '听雪楼主')
    await openPage()
    expect(isSold()).toBe(true)
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)

play('on a server’s first day a panel offers more diamonds for the same money', async game => {
  game.world.calendar.setServerDay(1)
  await game.enter('云中鹤')
  await game.step(30)
  new Traveller(game).scene.scenePanelController.showPrePayPanel()
  await game.step(30)
  await game.see('预充送钻')
  await game.photograph('pre-pay')
  await game.press('btnPay')
  await game.see('¥ 648')
})
