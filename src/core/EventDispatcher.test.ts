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

function addListener(name: string, onEvent?: () => void) {
  const target = {
    hear() {
      calls.push(name)
      onEvent?.()
    },
  }
  dispatcher.addEventListener(RAIN, target.hear, target)
  return target
}

function removeListener(target: { hear(): void }) {
  dispatcher.removeEventListener(RAIN, target.hear, target)
}

function dispatchRain() {
  calls = []
  dispatcher.tell(RAIN)
  return calls.join(' ')
}

test('an event calls each listener of its type once, the last added first', () => {
  const a = addListener('a')
  addListener('b')
  dispatcher.addEventListener(RAIN, a.hear, a)
  dispatcher.tell(SNOW)
  expect(calls).toEqual([])
  expect(dispatchRain()).toBe('b a')
})

test('listeners can be added and removed while an event is delivered', () => {
  const a = addListener('a')
  addListener('b')
  addListener('c', () => {
    removeListener(a)
    if (dispatcher.getListenerCount() < 3) addListener('late')
  })
  expect(dispatchRain()).toBe('c b')
  expect(dispatchRain()).toBe('late c b')
})

test('a removed listener keeps its place only if it is added again before the next frame', () => {
  const a = addListener('a')
  addListener('b')
  removeListener(a)
  dispatcher.addEventListener(RAIN, a.hear, a)
  engine.step()
  expect(dispatchRain()).toBe('b a')

  removeListener(a)
  engine.step()
  dispatcher.addEventListener(RAIN, a.hear, a)
  expect(dispatchRain()).toBe('a b')
})

test('disposing the dispatcher in a listener ends the delivery', () => {
  addListener('a')
  addListener('b', () => dispatcher.dispose())
  addListener('c')
  expect(dispatchRain()).toBe('c b')
  dispatcher.addEventListener(RAIN, () => calls.push('late'), {})
  expect([dispatchRain(), dispatcher.getListenerCount()]).toEqual(['', 0])
})

test('an error in a listener is reported, and the other listeners still run', () => {
  const print = vi.spyOn(roots.scene, 'printError').mockImplementation(() => {})
  addListener('a')
  const failure = new Error('b')
  addListener('b', () => {
    throw failure
  })
  expect(dispatchRain()).toBe('b a')
  expect(print).toHaveBeenCalledWith(failure)
})

test('removed listeners and a disposed dispatcher leave no ticks behind', () => {
  const ticks = roots.facade.ticker.getTickCount()
  const a = addListener('a')
  removeListener(a)
  engine.step()
  engine.step()
  expect(dispatcher.findListener(RAIN, a.hear, a)).toBeUndefined()
  expect(roots.facade.ticker.getTickCount()).toBe(ticks)

  const b = addListener('b')
  removeListener(b)
  dispatcher.dispose()
  removeListener(b)
  expect(dispatchRain()).toBe('')
  expect(roots.facade.ticker.getTickCount()).toBe(ticks)
})
