import { beforeEach, describe, expect, test, vi } from 'vitest'
import { makeScene } from '../../tests/support/makeScene'
import { steps } from '../../tests/support/steps'
import { facade } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { EntryWatch } from './EntryWatch'

let world: ReturnType<typeof makeScene>
let watch: EntryWatch
let giveUp: ReturnType<typeof vi.spyOn>

const panel = { percent: 0, isShown: false }

beforeEach(() => {
  world = makeScene()
  world.scene.mapEntry.isAsked = false
  giveUp = vi.spyOn(facade.messageManager, 'giveUp').mockImplementation(() => {})
  facade.panelQuote.makeLoadingPanel = () => ({
    show: () => Object.assign(panel, { isShown: true }),
    hide: () => Object.assign(panel, { isShown: false }),
    setValue: percent => Object.assign(panel, { percent }),
    getPercent: () => panel.percent,
  })
  watch = new EntryWatch(world.scene)
  facade.panelQuote.showLoadingPanel()
  facade.panelQuote.setLoadingPercent(10)
  watch.start()
})

describe('a map that is not there after twenty seconds', () => {
  test('is waited for no longer, and the server counts as lost', () => {
    steps(1199)
    expect([giveUp.mock.calls.length, panel]).toEqual([0, { percent: 10, isShown: true }])
    steps(1)
    expect([giveUp.mock.calls.length, panel]).toEqual([1, { percent: 0, isShown: false }])
    steps(1300)
    expect(giveUp).toHaveBeenCalledTimes(1)
  })

  test('is one whose request was never answered, too', () => {
    world.addSelf(0, 0)
    world.scene.mapEntry.isAsked = true
    steps(1200)
    expect(giveUp).toHaveBeenCalled()
  })
})

test('a file that the line keeps back is waited for, and costs no connection', () => {
  const isOnItsWay = vi.spyOn(world.sceneInfo.sceneMapList, 'isOnItsWay').mockReturnValue(true)
  steps(5000)
  expect([giveUp.mock.calls.length, panel.isShown]).toEqual([0, true])
  isOnItsWay.mockReturnValue(false)
  steps(1200)
  expect(giveUp).toHaveBeenCalledOnce()
})

test('once the player stands on the map there is nothing to watch', () => {
  steps(1000)
  world.addSelf(0, 0)
  steps(1000)
  expect([giveUp.mock.calls.length, panel.isShown]).toEqual([0, true])
})

test.each(['global_socketClose', 'common_clearAllData'] as const)('%s ends the waiting', name => {
  facade.dispatcher.tell(EventNames[name])
  steps(1300)
  expect([giveUp.mock.calls.length, panel]).toEqual([0, { percent: 0, isShown: false }])
})
