import { expect } from 'vitest'
import { blessings } from '../../../../sandbox/content/blessings'
import { GIFT_CODE } from '../../../../sandbox/content/giftCode'
import { items } from '../../../../sandbox/content/ids'
import { give } from '../../../../sandbox/server/goods'
import { updateAndSendStrength } from '../../../../sandbox/server/growth'
import { countMoney } from '../../../../sandbox/server/money'
import { rowsOf } from '../../../../sandbox/server/rows'
import { FakePlatform, PlatformButton } from '../../../../tests/support/FakePlatform'
import { Finger } from '../../../../tests/support/Finger'
import { findTextNode } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import { PayTemplateInfo } from '../../../data/templates/PayTemplateList'

async function openPage(game: Game, page: number) {
  await game.openTab(PanelTabType.welfare, page)
  await game.step(30)
}

play('the welfare window opens each of its pages, and closes at midnight', async game => {
  await game.enter('云中鹤')
  await openPage(game, 0)
  await game.see('寻宝密令')
  expect(findTextNode(game.find('cell')!, '1')).not.toBeNull()
  await game.photograph('welfare-discounts')
  for (const [title, name] of [
    ['至尊好礼', 'month-card'],
    ['每周签到', 'sign'],
    ['资源找回', 'recovery'],
    ['礼包兑换', 'code'],
    ['更新公告', 'notice'],
  ]) {
    await game.pressText(title!)
    await game.step(30)
    await game.photograph(`welfare-${name}`)
  }
  expect(game.texts().some(text => text.includes(GIFT_CODE))).toBe(true)
  for (const [page, name] of [
    [1, 'gifts'],
    [4, 'exchange'],
  ] as const) {
    facade.layerManager.uiPanelContainer!.close()
    await openPage(game, page)
    await game.photograph(`welfare-${name}`)
  }
  facade.layerManager.uiPanelContainer!.close()
  await openPage(game, 0)
  await game.press('buyBtn')
  await game.see('限购数量')
  await game.skip(13)
  await game.until('a closed window', () => !game.texts().includes('专属福利'))
  expect(game.texts()).not.toContain('限购数量：')
})

play('signing in for a missed day costs diamonds, for today it is free', async game => {
  const player = await game.enter('云中鹤')
  const { role } = player
  await openPage(game, 5)
  const before = countMoney(role, 'anyDiamonds')
  // Today is Wednesday.
  await game.press('getBtn1')
  await game.pressText('确定')
  await game.until('a signed Monday', () => game.find('hasGotFlag1')?.visible)
  expect(before - countMoney(role, 'anyDiamonds')).toBe(20)
  await game.press('getBtn3')
  new Finger().press(game.find('getBtn3')!)
  await game.until('a signed Wednesday', () => game.find('hasGotFlag3')?.visible)
  expect(before - countMoney(role, 'anyDiamonds')).toBe(20)
  expect(game.texts().filter(text => text === '补签')).toHaveLength(1)
})

play('missed rewards can be recovered for the price that the player agreed to', async game => {
  const player = await game.enter('云中鹤')
  const { activity } = gameData.activityInfo
  expect(activity).toBeGreaterThan(0)
  await game.skip(13)
  await openPage(game, 6)
  // The price depends on how active the player was on the day before.
  expect(gameData.welfareInfo.activityValue).toBe(activity)
  const before = countMoney(player.role, 'anyDiamonds')
  const readPrice = () =>
    Number(
      game
        .texts()
        .find(text => /^\d+钻石$/.test(text))
        ?.match(/\d+/),
    )
  await game.press('buyBtn')
  await game.see('领取资源吗')
  const price = readPrice()
  // With a higher rank the price is higher, so the player is asked again.
  player.role.self.xianwei++
  updateAndSendStrength(player)
  await game.pressText('确 定')
  await game.pressText('确定')
  await game.until('another price', () => readPrice() > price)
  const higherPrice = readPrice()
  await game.pressText('确定')
  await game.until('the mark', () => game.find('hasGotFlag')?.visible)
  expect(before - countMoney(player.role, 'anyDiamonds')).toBe(higherPrice)
  await game.press('closeBtn')
  await openPage(game, 6)
  expect(game.find('hasGotFlag')?.visible).toBe(true)
})

play('a gift code can be redeemed once', async game => {
  const player = await game.enter('云中鹤')
  await openPage(game, 7)
  const type = async (code: string) => {
    // Waits until the last tip is gone.
    await game.step(100)
    await game.press('labelLayer')
    await game.write(code)
    await game.press('getBtn')
  }
  await type('ABC')
  await game.see('激活码不存在')
  await type(` ${GIFT_CODE.toLowerCase()} `)
  await game.see('领取奖励成功')
  await type(GIFT_CODE)
  await game.see('你已经领取过该奖励')
  expect(player.role.inventory.count(items.goldenBox)).toBe(2)
})

play('blessings can be exchanged for rewards until the player has too few', async game => {
  const player = await game.enter('新人')
  await openPage(game, 4)
  expect(game.texts()).not.toContain('领 奖')
  give(player, [
    [blessings.peace, 1],
    [blessings.plenty, 1],
  ])
  await game.pressText('领 奖')
  await game.until('nothing left', () => !game.texts().includes('领 奖'))
  expect(player.role.inventory.count(items.silverBox)).toBe(1)
})

play('discounted goods can be bought, and gift packs open their payment', async game => {
  const player = await game.enter('云中鹤')
  await openPage(game, 0)
  const asked: unknown[] = []
  facade.dispatcher.addEventListener(
    EventNames.welfare_ZhuanShuShowBuyView,
    ({ data }: { data: number }) => asked.push(data),
    asked,
  )
  await game.press('buyBtn')
  await game.pressText('确 定')
  await game.see('购买成功')
  const tokens = player.role.inventory.count(items.luckyToken)
  expect(tokens).toBe(50)
  facade.layerManager.uiPanelContainer!.close()
  await openPage(game, 1)
  await game.pressText('强化石×20')
  expect(asked).toEqual([rowsOf(PayTemplateInfo).find(({ isGift }) => isGift)!.id])

  // Without a gift pack of sort 2 the second place stays empty, and the pack with the highest sort has no place.
  const gifts = gameData.allTemplates.payTemplateList.getTemplateInfoList().filter(({ isGift }) => isGift)
  const highest = Math.max(...gifts.map(({ sort }) => sort))
  for (const gift of gifts) if (gift.sort === 2) gift.sort = highest + 1
  facade.layerManager.uiPanelContainer!.close()
  await openPage(game, 1)
  expect(game.texts().filter(text => text === '剩余时间：')).toHaveLength(highest - 1)
})

const platform = new FakePlatform()

play(
  'a month card is paid on the platform and gives a reward once a day',
  async game => {
    const { role } = await platform.enter(game, '云中鹤')
    await openPage(game, 3)
    await game.press('payBtn')
    await platform.press(game, PlatformButton.pay)
    await game.see('月度好礼剩余30天')
    const before = countMoney(role, 'boundDiamonds')
    await game.press('getBtn')
    new Finger().press(game.find('getBtn')!)
    await game.see('已领取')
    expect(countMoney(role, 'boundDiamonds') - before).toBe(50 + 10 * role.self.xianwei)
    await game.skip(24)
    await openPage(game, 3)
    await game.see('月度好礼剩余29天')
    expect(game.texts()).toContain('领取')
  },
  { query: 'build=platform', page: { ask: platform.ask } },
)
