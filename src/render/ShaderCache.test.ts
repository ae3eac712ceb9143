import { beforeEach, expect, test } from 'vitest'
import { makeRoots } from '../../tests/support/roots'
import { facade } from '../core/roots'
import { engine } from '../engine/engine'
import { Sprite } from '../engine/Sprite'

beforeEach(() => {
  makeRoots()
})

function step(frames: number) {
  for (let i = 0; i < frames; i++) engine.step()
}

const isGrey = (...pictures: Sprite[]) => pictures.map(picture => picture.view.program !== 0)

test('all waiting pictures turn grey together, three ticks after the last call', () => {
  const { shaderCache, ticker } = facade
  const ticks = ticker.getTickCount()
  const [first, second, restored, removed] = Array.from({ length: 4 }, () => new Sprite()) as [
    Sprite,
    Sprite,
    Sprite,
    Sprite,
  ]
  const all = [first, second, restored, removed]
  for (const picture of [first, restored, removed]) shaderCache.setColor(picture, 1)
  step(2)
  shaderCache.setColor(second, 1)
  shaderCache.setColor(restored, 0)
  shaderCache.removeColor(removed)
  shaderCache.setColor(null, 1)
  step(2)
  expect(isGrey(...all)).toEqual([false, false, false, false])
  step(1)
  expect(isGrey(...all)).toEqual([true, true, false, false])

  shaderCache.setColor(first, 0)
  shaderCache.setColor(second, 0)
  shaderCache.removeColor(second)
  step(3)
  expect(isGrey(first, second)).toEqual([false, true])
  expect(ticker.getTickCount()).toBe(ticks)
})
