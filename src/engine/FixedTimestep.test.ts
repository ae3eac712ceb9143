import { expect, test } from 'vitest'
import { FixedTimestep } from './FixedTimestep'

/** Returns the steps of each displayed frame. `frames` are the times between them in milliseconds. */
function countSteps(...frames: number[]) {
  const timestep = new FixedTimestep()
  return frames.map(time => timestep.countSteps(time / 1000))
}

test.each([
  ['60 Hz with its small irregularities', [16.5, 16.8, 16.7, 16.4, 17, 16.6], [1, 1, 1, 1, 1, 1]],
  ['120 Hz', [8.33, 8.33, 8.33, 8.34, 8.33, 8.33], [0, 1, 0, 1, 0, 1]],
  ['a phone that saves power', [33.3, 33.4, 33.3], [2, 2, 2]],
  ['coming back after a minute', [60000, 16.7, 16.7], [4, 1, 1]],
])('each displayed frame runs the right number of steps: %s', (_display, frames, steps) => {
  expect(countSteps(...frames)).toEqual(steps)
})

test('a minute of game time takes a minute at every frame rate', () => {
  for (const rate of [24, 50, 60, 75, 144]) {
    const steps = countSteps(...Array.from({ length: rate * 60 }, () => 1000 / rate))
    expect(steps.reduce((sum, count) => sum + count, 0)).toBeCloseTo(3600, -0.5)
  }
})
