import { expect, test } from 'vitest'
import { pluckedString, SAMPLE_RATE } from './instruments'

/** The loudness of the first 0.4 seconds, in decibels. */
function loudnessOf(midi: number) {
  const moment = pluckedString(midi, 1).subarray(0, 0.4 * SAMPLE_RATE)
  return 10 * Math.log10(moment.reduce((sum, value) => sum + value ** 2, 0) / moment.length)
}

test('neighbouring notes of the zither are about equally loud', () => {
  for (let midi = 45; midi < 88; midi++)
    expect(Math.abs(loudnessOf(midi + 1) - loudnessOf(midi)), `${midi}`).toBeLessThan(1.5)
})
