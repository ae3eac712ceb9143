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

/** An object whose tick notes its name, after doing what the test wants to happen then. */
function walker(name: string, during?: () => void) {
  const target = {
    tick() {
      during?.()
      calls.push(name)
    },
  }
  ticker.addTick(target.tick, target)
  return target
}

function pass() {
  calls = []
  engine.step()
  return calls.join(' ')
}

test('the last registered runs first, each once', () => {
  const a = walker('a')
  walker('b')
  ticker.addTick(a.tick, a)
  expect(pass()).toBe('b a')
})

test('ticks come and go during a pass without disturbing it', () => {
  const a = walker('a')
  walker('b')
  const c = walker('c', () => ticker.removeTick(a.tick, a))
  const d = walker('d', () => {
    // Away and back before its turn
    ticker.removeTick(c.tick, c)
    ticker.addTick(c.tick, c)
    ticker.removeTick(d.tick, d)
    walker('late')
  })
  expect(pass()).toBe('d c b')
  expect(pass()).toBe('late c b')
  ticker.addTick(a.tick, a)
  expect(pass()).toBe('a late c b')
})

test('a tick that comes back before it was purged keeps its place', () => {
  const a = walker('a')
  walker('b')
  ticker.removeTick(a.tick, a)
  ticker.addTick(a.tick, a)
  expect(pass()).toBe('b a')
})

test.each([
  ['on the phone a failing tick stops nobody', false, 'c a'],
  ['the desktop build stops for good', true, 'c'],
])('%s', (_name, isWin, order) => {
  const { facade, scene } = makeRoots({ isWin })
  ticker = facade.ticker
  const print = vi.spyOn(scene, 'printError').mockImplementation(() => {})
  walker('a')
  const failure = new Error('b')
  walker('b', () => {
    throw failure
  })
  walker('c')
  expect(pass()).toBe(order)
  expect(print).toHaveBeenCalledWith(failure)
  expect(pass()).toBe(isWin ? '' : order)
})

test('the memory line comes with the first pass and then after 61', () => {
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
