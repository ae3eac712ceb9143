import { beforeEach, expect, test, vi } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { ColorType } from '../data/ColorType'
import { engine } from '../engine/engine'
import type { GameData } from '../game/GameData'
import type { GameFacade } from '../game/GameFacade'
import { CountDownUtils } from './CountDownUtils'

const DAY = 86400

let clock: number
let facade: GameFacade
let gameData: GameData
let label: { text: string; color: Readonly<{ r: number; g: number; b: number }> }
let countDown: CountDownUtils

beforeEach(() => {
  clock = 1000
  engine.now = () => clock
  ;({ facade, gameData } = makeRoots())
  gameData.serverTime.syncTime(1_700_000_000)
  label = { text: '', color: ColorType.white }
  countDown = new CountDownUtils()
})

function wait(milliseconds: number) {
  clock += milliseconds
  // The first frame moves the server's clock, which may run after the count-down.
  engine.step()
  engine.step()
}

test.each([
  [0, DAY, '24:00:00'],
  [0, 2 * DAY + 1, '2天'],
  [1, 3725, '62分05秒'],
  [2, 75, '75'],
  [3, 3725, '62:05'],
  [4, DAY, '24:00:00'],
  [4, DAY + 1, '1d'],
  [9, 5, ''],
])('form %i of %i seconds is "%s"', (type, seconds, text) => {
  countDown.setLabel(label, type)
  countDown.start(seconds)
  expect(label.text).toBe(text)
})

test('each second is told once, the last one before the end', () => {
  const calls: string[] = []
  countDown.setLabel(label, 2, 2)
  countDown.start(
    2.3,
    name => calls.push(`${name} ${countDown.getLeftTime()}`),
    name => calls.push(`${name} ends`),
    'tea',
  )
  wait(999)
  wait(1)
  expect(label).toEqual({ text: '2', color: ColorType.white })
  wait(1000)
  expect(label).toEqual({ text: '1', color: ColorType.red })
  wait(5000)
  wait(5000)
  expect(calls).toEqual(['tea 3', 'tea 2', 'tea 1', 'tea 0', 'tea ends'])
  expect(label.text).toBe('0')
})

test('a late word from the server about the time never adds a second', () => {
  const tick = vi.fn()
  countDown.setLabel(label, 2)
  countDown.start(10, tick)
  wait(3000)
  gameData.serverTime.syncTime(1_700_000_001)
  wait(0)
  expect(label.text).toBe('7')
  wait(3000)
  expect(label.text).toBe('4')
  expect(tick).toHaveBeenCalledTimes(3)
})

test.each([0, -5])('a length of %i is over at once', length => {
  const calls: string[] = []
  countDown.setLabel(label, 0, 0, 'alert.btnTips6')
  countDown.start(
    length,
    () => calls.push('tick'),
    () => calls.push('end'),
  )
  expect(calls).toEqual(['tick', 'end'])
  expect(label.text).toBe('确定 00:00:00')
})

test('one that its own callbacks stop ends once', () => {
  const calls: string[] = []
  const stop = (name: string) => () => {
    calls.push(`${name} ${countDown.getLeftTime()}`)
    if (countDown.getLeftTime() < 3) countDown.stop()
  }
  countDown.start(3, stop('tick'), stop('end'))
  wait(1000)
  wait(5000)
  expect(calls).toEqual(['tick 3', 'tick 2', 'tick 2', 'end 2'])
})

test.each(['tick', 'end'])('one that its own %s starts anew counts on from there', kind => {
  const calls: string[] = []
  countDown.setLabel(label, 2)
  const note = (name: string) => () => {
    const left = countDown.getLeftTime()
    calls.push(`${name} ${left}`)
    if (name === kind && left === 0) countDown.start(2, null, () => calls.push('second end'))
  }
  countDown.start(1, note('tick'), note('end'))
  wait(1000)
  expect([label.text, calls.slice(1)]).toEqual(['2', kind === 'tick' ? ['tick 0'] : ['tick 0', 'end 0']])
  wait(2000)
  expect([label.text, calls.at(-1)]).toEqual(['0', 'second end'])
  wait(2000)
  expect(calls.filter(call => call === 'second end')).toHaveLength(1)
})

test('a disposed count-down calls nobody, not even when a callback disposes it', () => {
  const ticks = facade.ticker.getTickCount()
  const end = vi.fn()
  countDown.start(3, () => countDown.dispose(), end)
  wait(5000)
  countDown.start(1, () => countDown.getLeftTime() === 0 && countDown.dispose(), end)
  wait(2000)
  expect(end).not.toHaveBeenCalled()
  expect(facade.ticker.getTickCount()).toBe(ticks)
})
