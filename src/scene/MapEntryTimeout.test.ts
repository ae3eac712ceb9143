import { beforeEach, describe, expect, test, vi } from 'vitest'
import { makeScene } from '../../tests/support/makeScene'
import { runFrames } from '../../tests/support/runFrames'
import { facade } from '../core/roots'
import { EventNames } from '../data/EventNames'
import { MapEntryTimeout } from './MapEntryTimeout'

let world: ReturnType<typeof makeScene>
let watch: MapEntryTimeout
let giveUp: ReturnType<typeof vi.spyOn>

const panel = { percent: 0, isShown: false }

beforeEach(() => {
  world = makeScene()
  world.scene.mapEntry.isRequestPending = false
  giveUp = vi.spyOn(facade.messageManager, 'giveUp').mockImplementation(() => {})
  facade.panelQuote.makeLoadingPanel = () => ({
    show: () => Object.assign(panel, { isShown: true }),
    hide: () => Object.assign(panel, { isShown: false }),
    setValue: percent => Object.assign(panel, { percent }),
    getPercent: () => panel.percent,
  })
  watch = new MapEntryTimeout(world.scene)
  facade.panelQuote.showLoadingPanel()
  facade.panelQuote.setLoadingPercent(10)
  watch.start()
})

describe('a map that is not there after twenty seconds', () => {
  test('closes the loading panel and ends the connection', () => {
    runFrames(1199)
    expect([giveUp.mock.calls.length, panel]).toEqual([0, { percent: 10, isShown: true }])
    runFrames(1)
    expect([giveUp.mock.calls.length, panel]).toEqual([1, { percent: 0, isShown: false }])
    runFrames(1300)
    expect(giveUp).toHaveBeenCalledTimes(1)
  })

  test('ends the connection also if the server has not answered the request for the map', () => {
    world.addSelf(0, 0)
    world.scene.mapEntry.isRequestPending = true
    runFrames(1200)
    expect(giveUp).toHaveBeenCalled()
  })
})

test('the connection is kept while the file of the map is still loading', () => {
  const isLoading = vi.spyOn(world.sceneInfo.sceneMapList, 'isLoading').mockReturnValue(true)
  runFrames(5000)
  expect([giveUp.mock.calls.length, panel.isShown]).toEqual([0, true])
  isLoading.mockReturnValue(false)
  runFrames(1200)
  expect(giveUp).toHaveBeenCalledOnce()
})

test('the timeout for entering a map does nothing once the player is there', () => {
  runFrames(1000)
  world.addSelf(0, 0)
  runFrames(1000)
  expect([giveUp.mock.calls.length, panel.isShown]).toEqual([0, true])
})

test.each(['global_socketClose', 'common_clearAllData'] as const)('a %s event ends the map timeout', name => {
  facade.dispatcher.tell(EventNames[name])
  runFrames(1300)
  expect([giveUp.mock.calls.length, panel]).toEqual([0, { percent: 0, isShown: false }])
})
