import { expect, test } from 'vitest'
import { SteadyClock } from './SteadyClock'

const MINUTE = 60000

test.each([
  ['runs on', { device: MINUTE, steady: MINUTE }, MINUTE],
  ['is set back by five minutes', { device: -4 * MINUTE, steady: MINUTE }, MINUTE],
  ['is set forward by five minutes', { device: 6 * MINUTE, steady: MINUTE }, MINUTE],
])('a device that %s moves the game by the time that passed', (_what, moved, passed) => {
  const times = { device: 5000 * MINUTE, steady: 70.4 }
  const clock = new SteadyClock(
    () => times.device,
    () => times.steady,
  )
  expect(clock.now()).toBe(5000 * MINUTE)
  times.device += moved.device
  times.steady += moved.steady
  expect(clock.now()).toBe(5000 * MINUTE + passed)
})

test.each([
  ['went on meanwhile', { device: MINUTE, steady: MINUTE }],
  ['stood still meanwhile', { device: MINUTE, steady: 0 }],
  ['went on, and the other was set back', { device: -4 * MINUTE, steady: MINUTE }],
])('a minute of sleep has passed, also when the steady clock %s', (_what, moved) => {
  const times = { device: 5000 * MINUTE, steady: 70.4 }
  const clock = new SteadyClock(
    () => times.device,
    () => times.steady,
  )
  // Put right before it slept: that is no sleep.
  times.device += 3 * MINUTE
  clock.fallAsleep()
  times.device += moved.device
  times.steady += moved.steady
  clock.wakeUp()
  expect(clock.now()).toBe(5001 * MINUTE)
})
