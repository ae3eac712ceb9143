import { beforeEach, expect, test, vi } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { engine } from '../engine/engine'
import { EventDispatcher } from './EventDispatcher'

const RAIN = 1
const SNOW = 2

let roots: ReturnType<typeof makeRoots>
let dispatcher: EventDispatcher
let calls: string[]

beforeEach(() => {
  roots = makeRoots()
  dispatcher = new EventDispatcher()
  calls = []
})

function listener(name: string, during?: () => void) {
  const target = {
    hear() {
      calls.push(name)
      during?.()
    },
  }
  dispatcher.addEventListener(RAIN, target.hear, target)
  return target
}

function remove(target: { hear(): void }) {
  dispatcher.removeEventListener(RAIN, target.hear, target)
}

function rain() {
  calls = []
  dispatcher.tell(RAIN)
  return calls.join(' ')
}

test('the last added hears first, once, and only of his type', () => {
  const a = listener('a')
  listener('b')
  dispatcher.addEventListener(RAIN, a.hear, a)
  dispatcher.tell(SNOW)
  expect(calls).toEqual([])
  expect(rain()).toBe('b a')
})

test('listeners come and go during a delivery', () => {
  const a = listener('a')
  listener('b')
  listener('c', () => {
    remove(a)
    if (dispatcher.getListenerCount() < 3) listener('late')
  })
  expect(rain()).toBe('c b')
  expect(rain()).toBe('late c b')
})

test('who comes back before the purge keeps his place, afterwards he is the newest', () => {
  const a = listener('a')
  listener('b')
  remove(a)
  dispatcher.addEventListener(RAIN, a.hear, a)
  engine.step()
  expect(rain()).toBe('b a')

  remove(a)
  engine.step()
  dispatcher.addEventListener(RAIN, a.hear, a)
  expect(rain()).toBe('a b')
})

test('who disposes the dispatcher is the last who hears', () => {
  listener('a')
  listener('b', () => dispatcher.dispose())
  listener('c')
  expect(rain()).toBe('c b')
  dispatcher.addEventListener(RAIN, () => calls.push('late'), {})
  expect([rain(), dispatcher.getListenerCount()]).toEqual(['', 0])
})

test('a failing listener is reported and stops nobody', () => {
  const print = vi.spyOn(roots.scene, 'printError').mockImplementation(() => {})
  listener('a')
  const failure = new Error('b')
  listener('b', () => {
    throw failure
  })
  expect(rain()).toBe('b a')
  expect(print).toHaveBeenCalledWith(failure)
})

test('nothing is left of removed listeners and of a disposed dispatcher', () => {
  const ticks = roots.facade.ticker.getTickCount()
  const a = listener('a')
  remove(a)
  engine.step()
  engine.step()
  expect(dispatcher.findListener(RAIN, a.hear, a)).toBeUndefined()
  expect(roots.facade.ticker.getTickCount()).toBe(ticks)

  const b = listener('b')
  remove(b)
  dispatcher.dispose()
  remove(b)
  expect(rain()).toBe('')
  expect(roots.facade.ticker.getTickCount()).toBe(ticks)
})
