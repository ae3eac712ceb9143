import { expect } from 'vitest'
import type { Game } from '../../../tests/support/Game'
import { holdAnswers } from '../../../tests/support/holdAnswers'
import { play } from '../../../tests/support/play'
import { recharge } from '../../../tests/support/recharge'
import { facade, gameData } from '../../core/roots'
import { PanelTabType } from '../../data/PanelTabType'

const isClosed = () => !facade.layerManager.uiPanelContainer!.parent

async function open(game: Game, tab: number, page?: number) {
  facade.layerManager.uiPanelContainer!.close()
  await game.openTab(tab, page)
  await game.step(20)
}

/** What the windows offer today: race, lucky bag, number of discounts, and day of the weekly sign-in. */
async function readDay(game: Game) {
  const { open: races, welfare } = PanelTabType
  await open(game, races)
  const race = game.texts().find(text => text.endsWith('冲阶'))
  await game.pressText('特惠福袋')
  await game.step(20)
  const [bag] = gameData.allTemplates.shopTemplateList
    .getShopTempListByType(10)
    .map(goods => goods.itemTemplateInfo!.name)
  const hasBag = game.texts().includes(bag!)
  await open(game, welfare)
  const goods = game.texts().filter(text => text.startsWith('可购数量')).length
  await open(game, welfare, 5)
  const today = [1, 2, 3, 4, 5, 6].find(
    day => game.find(`getBtn${day + 1}`) === null && game.find(`getBtn${day}`),
  )
  return { race, hasBag, goods, today }
}

play('windows show the server’s day in any time zone, and close at its midnight', async game => {
  const { TZ } = process.env
  // In Los Angeles it is still Tuesday evening. Browsers ignore this variable, so the test runs in Node.js only.
  process.env.TZ = 'America/Los_Angeles'
  try {
    expect(new Date(game.clock.now).getDay()).toBe(2)
    const player = await game.enter('云中鹤')
    expect(await readDay(game)).toEqual({ race: '飞羽冲阶', hasBag: true, goods: 3, today: 3 })
    recharge(player, 6)
    await game.until('the money', () => gameData.selfPlayerInfo!.moneyInfo.getTodayRecharge() === 60)

    const { welfare, holiday, open: races, feiXian, loginGift } = PanelTabType
    // Each window is opened on a new day.
    for (const tab of [welfare, holiday, races, feiXian, loginGift]) {
      await open(game, tab)
      expect(isClosed()).toBe(false)
      await game.skip(24)
      await game.until(`the end of ${tab}`, isClosed)
    }
    expect(gameData.selfPlayerInfo!.moneyInfo.getTodayRecharge()).toBe(0)
    expect(await readDay(game)).toMatchObject({
      race: '坐骑冲阶',
      hasBag: true,
    })
  } finally {
    if (TZ === undefined) delete process.env.TZ
    else process.env.TZ = TZ
  }
})

play('after midnight no window opens until the server has sent the new day', async game => {
  const player = await game.enter('云中鹤')
  const { secondsOfDay } = gameData.serverTime
  await game.skip((secondsOfDay - gameData.serverTime.getZeroPassTime() - 5) / 3600)
  const { welfare, holiday, open: races, feiXian, loginGift } = PanelTabType
  await open(game, welfare, 5)
  const releaseAnswers = holdAnswers(player)
  expect(isClosed()).toBe(false)
  await game.until('the end of the day', isClosed)
  for (const tab of [welfare, holiday, races, feiXian, loginGift]) {
    await game.openTab(tab)
    await game.see('请稍候')
    await game.step(20)
    expect(isClosed()).toBe(true)
  }
  releaseAnswers()
  await game.step(20)
  await open(game, welfare)
  expect(isClosed()).toBe(false)
})

play('a rival with more combat power is first in the next ranking', async game => {
  const { role } = await game.enter('云中鹤')
  const rival = game.addGuest('甲')
  rival.role.self.combat = Math.round(role.self.combat * 0.9)
  // Rankings are updated once an hour.
  await game.skip(1)
  const names = async () => {
    await open(game, PanelTabType.open)
    await game.pressText('战力争锋')
    await game.step(30)
    return [1, 2].map(place => (game.find(`playerName${place}`) as { text?: string } | null)?.text)
  }
  expect(await names()).toEqual(['云中鹤', '甲'])
  rival.role.self.combat = 3_000_000
  await game.skip(1)
  expect(await names()).toEqual(['甲', '云中鹤'])
})
