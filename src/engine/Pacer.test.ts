import { expect, test } from 'vitest'
import { Pacer } from './Pacer'

/** Steps of each displayed frame, for the time between two of them in milliseconds. */
function pace(...frames: number[]) {
  const pacer = new Pacer()
  return frames.map(time => pacer.countSteps(time / 1000))
}

test.each([
  ['60 Hz with its small irregularities', [16.5, 16.8, 16.7, 16.4, 17, 16.6], [1, 1, 1, 1, 1, 1]],
  ['120 Hz', [8.33, 8.33, 8.33, 8.34, 8.33, 8.33], [0, 1, 0, 1, 0, 1]],
  ['a phone that saves power', [33.3, 33.4, 33.3], [2, 2, 2]],
  ['coming back after a minute', [60000, 16.7, 16.7], [4, 1, 1]],
])('%s', (_display, frames, steps) => {
  expect(pace(...frames)).toEqual(steps)
})

test('in a minute the game runs a minute on any display', () => {
  for (const rate of [24, 50, 60, 75, 144]) {
    const steps = pace(...Array.from({ length: rate * 60 }, () => 1000 / rate))
    expect(steps.reduce((sum, count) => sum + count, 0)).toBeCloseTo(3600, -0.5)
  }
})
