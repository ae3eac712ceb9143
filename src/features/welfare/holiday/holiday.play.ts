import { expect } from 'vitest'
import { items } from '../../../../sandbox/content/ids'
import { Finger } from '../../../../tests/support/Finger'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { PanelTabType } from '../../../data/PanelTabType'
import { TimedEvent } from '../../../data/TimedEvent'

/** Enters the game on October 1, which is the ninth day of the server. */
async function goToHoliday(game: Game) {
  const { calendar } = game.world
  calendar.skipTo(Date.parse('2030-10-01T12:00+08:00') / 1000)
  calendar.setServerDay(9)
  return game.enter('云中鹤')
}

async function openHoliday(game: Game, page?: number) {
  facade.layerManager.uiPanelContainer!.close()
  await game.openTab(PanelTabType.holiday, page)
  await game.step(60)
}

play('the holiday has a gift for each day on which the player logs in', async game => {
  const player = await goToHoliday(game)
  await openHoliday(game)
  for (const [title, name] of [
    ['双倍活动', 'double'],
    ['累计签到', 'sign'],
    ['全民征讨', 'boss'],
    ['充值豪礼', 'recharge'],
  ] as const) {
    await game.pressText(title)
    await game.step(60)
    await game.photograph(`holiday-${name}`)
  }
  await game.pressText('累计签到')
  await game.see('12天')
  await game.press('getBtn1')
  new Finger().press(game.find('getBtn1')!)
  await game.until('a stamp', () => game.find('hasGotFlag1')?.visible)
  expect(game.find('getBtn2')).toBeNull()
  await game.skip(13)
  await game.until('a closed window', () => !game.texts().includes('累计签到'))
  const stones = player.role.inventory.count(items.strengthStone)
  await openHoliday(game, 3)
  await game.press('getBtn2')
  await game.until('another stamp', () => game.find('hasGotFlag2')?.visible)
  expect(player.role.inventory.count(items.strengthStone) - stones).toBe(30)
})

play(
  'on a server’s first day the recharge page leads to the gifts of that day',
  async game => {
    game.world.calendar.setServerDay(1)
    await game.enter('云中鹤')
    await openHoliday(game, 5)
    await game.photograph('holiday-first-day')
    await game.press('getBtn')
    await game.see('金箍棒(神兵)')
  },
  { query: 'build=desktop' },
)

play('events of the holiday that are over have no tab', async game => {
  await game.enter('云中鹤')
  await openHoliday(game)
  expect(gameData.holidayInfo.getSignIsShow()).toBe(false)
  expect(game.texts()).not.toContain('累计签到')
  await game.pressText('全民征讨')
  await game.press('awardBtn')
  await game.see('活动结束后邮件发放奖励')
  await openHoliday(game, 5)
  await game.press('getBtn')
  await game.see('每日首充豪礼')
  expect(game.texts()).not.toContain('充值豪礼')
})

play('a button leads to the holiday’s boss while the event is open', async game => {
  await goToHoliday(game)
  await openHoliday(game, 4)
  await game.press('goBtn')
  await game.see('活动未开启')
  game.world.calendar.skipToEvent(TimedEvent.eveningBoss)
  await openHoliday(game, 4)
  await game.press('goBtn')
  await game.until('the boss', () => gameData.copyInfo.currentId === 31301)
})
