import { expect, test } from 'vitest'
import { RATE, string } from './instruments'

/** Of its first moment, in decibels. */
function loudnessOf(midi: number) {
  const moment = string(midi, 1).subarray(0, 0.4 * RATE)
  return 10 * Math.log10(moment.reduce((sum, value) => sum + value ** 2, 0) / moment.length)
}

test('no tone of the zither is lost among its neighbours', () => {
  for (let midi = 45; midi < 88; midi++)
    expect(Math.abs(loudnessOf(midi + 1) - loudnessOf(midi)), `${midi}`).toBeLessThan(1.5)
})
