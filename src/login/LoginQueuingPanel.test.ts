import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { countLiveObjects } from '../../tests/support/countLiveObjects'
import { Finger } from '../../tests/support/Finger'
import { loadInterface } from '../../tests/support/loadInterface'
import { makeRoots } from '../../tests/support/roots'
import { runFrames } from '../../tests/support/runFrames'
import { facade, gameData } from '../core/roots'
import { engine } from '../engine/engine'
import type { Label } from '../engine/Label'
import { StartModule } from './StartModule'

let now: number
let start: StartModule
let connect: ReturnType<typeof vi.spyOn>

beforeEach(async () => {
  now = 0
  engine.now = () => now
  makeRoots()
  await loadInterface()
  vi.spyOn(facade.resourceManager, 'loadBinary').mockImplementation(() => {})
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
  start = new StartModule()
  vi.spyOn(start, 'reenter').mockImplementation(() => {})
  start.setup()
  connect = vi.spyOn(start.startController, 'connectServer').mockImplementation(() => {})
})

afterEach(() => vi.restoreAllMocks())

function open(selfRankPos: number, lowValue: number, totalRank = 900) {
  Object.assign(gameData, { selfRankPos, lowValue, totalRank })
  start.startController.showLoginQueuingPanel()
  return start.loginQueuingPanel!
}

/** Lets time pass without frames, as while the page is hidden. */
function wait(seconds: number) {
  now += seconds * 1000
  runFrames(2)
}

/** The numbers on the panel: the player's place, how many players wait, and the seconds left. */
function numbers() {
  const group = start.loginQueuingPanel!.getChildByName('waitGroup')!
  const names = ['numLabel', 'queuingNumLabel', 'queuingTimeLabel']
  return names.map(name => Number(group.getChildByName<Label>(name)!.text))
}

test('the queue moves on with the time, and then the player is connected', () => {
  open(60, 10)
  expect(numbers()).toEqual([60, 960, 6])
  wait(2)
  expect(numbers()).toEqual([50, 964, 4])
  wait(3.9)
  expect([numbers(), connect.mock.calls.length]).toEqual([[40, 968, 1], 0])
  wait(0.1)
  expect(connect).toHaveBeenCalledOnce()
  expect(start.loginQueuingPanel).toBeNull()
  wait(1)
  expect(connect).toHaveBeenCalledOnce()
})

test('the queue also moves if the server does not report its speed', () => {
  open(3, 0)
  expect(numbers()[2]).toBe(3)
  wait(3)
  expect(connect).toHaveBeenCalledOnce()
})

test('jumping ahead in the queue saves time, and is possible again after a cooldown', () => {
  const panel = open(600, 10)
  const button = panel.getChildByName('OKBtn__1')!
  const jump = () => new Finger().press(button)
  jump()
  jump()
  wait(2)
  expect(numbers()).toEqual([550, 1504, 54])
  wait(3)
  jump()
  wait(1)
  expect(numbers()[2]).toBe(49)
  // The player's new place alone would lead to a longer time, but a jump ahead never adds time.
  wait(40)
  jump()
  expect(numbers()[2]).toBe(9)
})

test('if the queue is too long, the panel says that the server is full', () => {
  const panel = open(200000, 10)
  expect(panel.getChildByName('waitGroup')!.visible).toBe(false)
  expect(panel.getChildByName('overContent1')!.visible).toBe(true)
})

test('a closed queue does not connect the player, and leaves no objects behind', () => {
  open(60, 10).dispose()
  runFrames(2)
  const before = countLiveObjects()
  for (let i = 0; i < 200; i++) new Finger().press(open(60, 10).getChildByName('closeBtn')!)
  runFrames(2)
  expect(countLiveObjects()).toEqual(before)
  expect(connect).not.toHaveBeenCalled()
})
