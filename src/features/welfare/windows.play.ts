import { expect, vi } from 'vitest'
import { Wayfarer } from '../../../sandbox/server/world/Wayfarer'
import { countAlive, listNew } from '../../../tests/support/countAlive'
import { play } from '../../../tests/support/play'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { PanelTabType } from '../../data/PanelTabType'

const { welfare, holiday, open, feiXian } = PanelTabType
const TURNS = 12

/** Their pages, which nobody counts on the outside. */
const pages = { [welfare]: 8, [holiday]: 5 }
const sheets = { [open]: 6, [feiXian]: 7 }

play('no page of any window leaves anything behind, however often it is opened', async game => {
  // Nobody comes or goes while things are counted.
  vi.spyOn(Wayfarer.prototype, 'comeHome').mockImplementation(() => {})
  game.world.calendar.openOn(7)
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
  const before = countAlive()
  for (let turn = 0; turn < TURNS; turn++) await visit()
  expect(listNew(before)).toEqual([])
})
