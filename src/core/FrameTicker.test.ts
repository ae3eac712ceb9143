import { beforeEach, expect, test, vi } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { engine } from '../engine/engine'
import type { FrameTicker } from './FrameTicker'

let ticker: FrameTicker
let calls: string[]

beforeEach(() => {
  ticker = makeRoots().facade.ticker
  calls = []
})

/** Adds a tick that runs `onTick` and notes its name in `calls`. */
function addTicker(name: string, onTick?: () => void) {
  const target = {
    tick() {
      onTick?.()
      calls.push(name)
    },
  }
  ticker.addTick(target.tick, target)
  return target
}

function runFrame() {
  calls = []
  engine.step()
  return calls.join(' ')
}

test('each tick runs once per frame, the last registered first', () => {
  const a = addTicker('a')
  addTicker('b')
  ticker.addTick(a.tick, a)
  expect(runFrame()).toBe('b a')
})

test('ticks can be added and removed while the ticks of a frame run', () => {
  const a = addTicker('a')
  addTicker('b')
  const c = addTicker('c', () => ticker.removeTick(a.tick, a))
  const d = addTicker('d', () => {
    // Removed and added again before its turn
    ticker.removeTick(c.tick, c)
    ticker.addTick(c.tick, c)
    ticker.removeTick(d.tick, d)
    addTicker('late')
  })
  expect(runFrame()).toBe('d c b')
  expect(runFrame()).toBe('late c b')
  ticker.addTick(a.tick, a)
  expect(runFrame()).toBe('a late c b')
})

test('a tick that is removed and added again before the next frame keeps its place', () => {
  const a = addTicker('a')
  addTicker('b')
  ticker.removeTick(a.tick, a)
  ticker.addTick(a.tick, a)
  expect(runFrame()).toBe('b a')
})

test.each([
  ['the phone build runs all other ticks after an error in one', false, 'c a'],
  ['the desktop build stops the frame loop after an error in a tick', true, 'c'],
])('%s', (_name, isWin, order) => {
  const { facade, scene } = makeRoots({ isWin })
  ticker = facade.ticker
  const print = vi.spyOn(scene, 'printError').mockImplementation(() => {})
  addTicker('a')
  const failure = new Error('b')
  addTicker('b', () => {
    throw failure
  })
  addTicker('c')
  expect(runFrame()).toBe(order)
  expect(print).toHaveBeenCalledWith(failure)
  expect(runFrame()).toBe(isWin ? '' : order)
})

test('the memory log is written in the first frame and then every 61 frames', () => {
  const print = vi.spyOn(console, 'log').mockImplementation(() => {})
  ticker.resetShowMemory(true)
  const passes: number[] = []
  for (let i = 0; i < 130; i++) {
    print.mockClear()
    engine.step()
    if (print.mock.calls.some(([line]) => String(line).startsWith('#showNodeCount:'))) passes.push(i)
  }
  print.mockRestore()
  expect(passes).toEqual([0, 61, 122])
})
