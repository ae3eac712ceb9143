import { expect, test } from 'vitest'
import { SteadyClock } from './SteadyClock'

const MINUTE = 60000

test.each([
  ['runs on', { device: MINUTE, steady: MINUTE }, MINUTE],
  ['is set back by five minutes', { device: -4 * MINUTE, steady: MINUTE }, MINUTE],
  ['is set forward by five minutes', { device: 6 * MINUTE, steady: MINUTE }, MINUTE],
])('if the clock of the device %s, only the time that has really passed counts', (_what, moved, passed) => {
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
  ['went on', { device: MINUTE, steady: MINUTE }],
  ['stood still', { device: MINUTE, steady: 0 }],
  ['went on and the clock of the device was set back', { device: -4 * MINUTE, steady: MINUTE }],
])('a minute in the background counts as a minute if the steady time %s', (_what, moved) => {
  const times = { device: 5000 * MINUTE, steady: 70.4 }
  const clock = new SteadyClock(
    () => times.device,
    () => times.steady,
  )
  // A correction before the page went to the background does not count as time that has passed there.
  times.device += 3 * MINUTE
  clock.fallAsleep()
  times.device += moved.device
  times.steady += moved.steady
  clock.wakeUp()
  expect(clock.now()).toBe(5001 * MINUTE)
})
