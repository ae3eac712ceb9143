import { expect, vi } from 'vitest'
import { Bot } from '../../../sandbox/server/world/Bot'
import { countLiveObjects, listLeaks } from '../../../tests/support/countLiveObjects'
import { play } from '../../../tests/support/play'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { PanelTabType } from '../../data/PanelTabType'

const { welfare, holiday, open, feiXian } = PanelTabType
const TURNS = 12

/** How many pages each window has. */
const pages = { [welfare]: 8, [holiday]: 5 }
const sheets = { [open]: 6, [feiXian]: 7 }

play('opening all pages of the welfare and event windows repeatedly leaks no objects', async game => {
  // Bots must not come or go while the objects are counted.
  vi.spyOn(Bot.prototype, 'comeHome').mockImplementation(() => {})
  game.world.calendar.setServerDay(7)
  await game.enter('云中鹤')
  const window = facade.layerManager.uiPanelContainer!
  const visit = async () => {
    for (const [tab, count] of Object.entries(pages)) {
      await game.openTab(Number(tab))
      for (let page = 0; page < count; page++) {
        facade.dispatcher.tell(EventNames.common_changeTabIndex, page)
        await game.step(6)
      }
      window.close()
    }
    for (const [tab, count] of Object.entries(sheets)) {
      await game.openTab(Number(tab))
      for (let page = 0; page < count; page++) {
        await game.press('tabLayer', page)
        await game.step(6)
      }
      window.close()
    }
    await game.step(30)
  }
  await visit()
  await visit()
  const before = countLiveObjects()
  for (let turn = 0; turn < TURNS; turn++) await visit()
  expect(listLeaks(before)).toEqual([])
})
