import { expect } from 'vitest'
import { findCell } from '../../../../tests/support/findNode'
import type { Game } from '../../../../tests/support/Game'
import { play } from '../../../../tests/support/play'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { PanelTabType } from '../../../data/PanelTabType'
import type { Label } from '../../../engine/Label'
import type { QVTileContainer } from '../../../ui/widgets/QVTileContainer'
import { ActivePanel } from './ActivePanel'

const [HOUR, DAY] = [3600, 86400]

/** Skips to nine in the morning of a Sunday, the only day of the week with all events. */
async function enterOnSunday(game: Game) {
  await game.enter('云中鹤')
  const { calendar } = game.world
  calendar.skipTo(calendar.midnight() + (7 - calendar.weekDay()) * DAY + 9 * HOUR)
  await game.step(20)
  expect(gameData.serverTime.getWeekDay()).toBe(7)
  return calendar
}

play(
  'the calendar leads to an event until its last second, and says why not before and afterwards',
  async game => {
    const calendar = await enterOnSunday(game)
    await game.openTab(PanelTabType.active)
    await game.see('全民捉妖')
    await game.step(60)
    await game.photograph('calendar')
    await game.pressText('立即前往')
    await game.see('未开启')
    calendar.skipTo(calendar.midnight() + 11 * HOUR - 1)
    await game.step()
    await game.pressText('立即前往')
    await game.until('the match search', () => game.find('getBtn'))
    await game.press('getBtn')
    await game.step(120)
    await game.pressText('立即前往')
    await game.see('该活动已结束')
    // After the last event of the day, the calendar begins with the first one.
    facade.layerManager.uiPanelContainer!.close()
    calendar.skipTo(calendar.midnight() + 23 * HOUR)
    await game.step()
    await game.openTab(PanelTabType.active)
    await game.see('小妖四处逃窜')
    await game.step(30)
    await game.photograph('calendar-over')
  },
)

play('an open calendar updates the state of an event when it begins and when it ends', async game => {
  const calendar = await enterOnSunday(game)
  await game.openTab(PanelTabType.active)
  const isUnderWay = () => game.texts().includes('进行中')
  for (const [hour, state] of [
    [11.5, true],
    [12, false],
  ] as const) {
    calendar.skipTo(calendar.midnight() + hour * HOUR - 1)
    await game.step(180)
    expect([hour, isUnderWay()]).toEqual([hour, state])
  }
})

play('the calendar opens with the row of the current event fully in view', async game => {
  const calendar = await enterOnSunday(game)
  const { timingActivityTemplateList } = gameData.allTemplates
  timingActivityTemplateList.updateList()
  for (const [i, { templateId, name }] of [...timingActivityTemplateList.todayList].entries()) {
    const { from = 0 } = calendar.findOpenEvent(templateId) ?? {}
    if (!from) calendar.skipToEvent(templateId)
    await game.step(10)
    await game.openTab(PanelTabType.active)
    await game.step(10)
    const list = game.find<QVTileContainer>('listView__1')!
    const row = list.getItemByIndex(i)!
    const bottom = row.toScene({ x: 0, y: 0 }).y - list.toScene({ x: 0, y: 0 }).y
    const isWhole = bottom >= -1 && bottom + row.height <= list.height + 1
    expect([name, isWhole]).toEqual([name, true])
    facade.layerManager.uiPanelContainer!.close()
  }
})

play('the icon of an event selects it in the calendar, and the list does not scroll', async game => {
  await enterOnSunday(game)
  await game.openTab(PanelTabType.active)
  await game.step(10)
  const lastEvent = gameData.allTemplates.timingActivityTemplateList.todayList.at(-1)!
  const findFirstRow = () => findCell(game.find('listView__1'), 0)!.toScene({ x: 0, y: 0 })
  const before = findFirstRow()
  facade.dispatcher.tell(EventNames.timing_active_jumpTo, lastEvent.templateId)
  await game.step(10)
  expect(findFirstRow()).toEqual(before)
  expect(game.find<Label>('contentLabel')!.text).toBe(lastEvent.dec)
})

play('each event of a Sunday can be reached from the calendar', async game => {
  await enterOnSunday(game)
  const { copyInfo, allTemplates } = gameData
  const { timingActivityTemplateList: calendar } = allTemplates
  calendar.updateList()
  const events = [...calendar.todayList]
  expect(events).toEqual(calendar.list.filter(({ day }) => day.length > 0))
  const { uiPanelContainer: window } = facade.layerManager
  for (const { templateId, name } of events) {
    game.world.calendar.skipToEvent(templateId)
    await game.step(10)
    await game.openTab(PanelTabType.active)
    facade.dispatcher.tell(EventNames.timing_active_jumpTo, templateId)
    await game.pressText('立即前往')
    await game.until(`${name}: a way in`, () => {
      const page = window!.getCurrentPanel()
      return copyInfo.currentId > 0 || game.find('getBtn') || (page && !(page instanceof ActivePanel))
    })
    if (game.find('getBtn')) await game.press('getBtn')
    window!.close()
    if (copyInfo.currentId <= 0) continue
    await game.until('the map', () => facade.panelQuote.getLoadingPercent() === 0)
    facade.copyTester.exitCopy()
    await game.until('the end of the event', () => copyInfo.currentId <= 0)
    await game.until('the city', () => facade.panelQuote.getLoadingPercent() === 0)
    facade.layerManager.closeAllPanels()
  }
})
