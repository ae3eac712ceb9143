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
  // Two frames, because the countdown may tick before the server's clock.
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
])('format %i shows %i seconds as "%s"', (type, seconds, text) => {
  countDown.setLabel(label, type)
  countDown.start(seconds)
  expect(label.text).toBe(text)
})

test('the tick callback runs once per second, and the end callback after the last one', () => {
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

test('an outdated server time does not make the countdown rise', () => {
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

test.each([0, -5])('a countdown of %i seconds ends at once', length => {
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

test('a countdown that is stopped by its own callbacks ends only once', () => {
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

test.each(['tick', 'end'])('a countdown can be restarted by its own %s callback', kind => {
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

test('a disposed countdown runs no more callbacks, even if a callback disposed it', () => {
  const ticks = facade.ticker.getTickCount()
  const end = vi.fn()
  countDown.start(3, () => countDown.dispose(), end)
  wait(5000)
  countDown.start(1, () => countDown.getLeftTime() === 0 && countDown.dispose(), end)
  wait(2000)
  expect(end).not.toHaveBeenCalled()
  expect(facade.ticker.getTickCount()).toBe(ticks)
})
