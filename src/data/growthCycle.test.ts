import { expect, test } from 'vitest'
import { getGainOfLevel, sumGains } from './growthCycle'
import { PropertyValue } from './PropertyValue'

const each = (value: number) => Array.from({ length: 7 }, (_, i) => new PropertyValue(i + 1, value))
const ranges = [
  { lastLevel: 70, gainsByProperty: each(1) },
  { lastLevel: 140, gainsByProperty: each(100) },
]

test.each([
  { level: 0, sums: [0, 0, 0, 0, 0, 0, 0] },
  { level: 1, sums: [1, 0, 0, 0, 0, 0, 0] },
  { level: 9, sums: [2, 2, 1, 1, 1, 1, 1] },
  { level: 70, sums: [10, 10, 10, 10, 10, 10, 10] },
  { level: 73, sums: [110, 110, 110, 10, 10, 10, 10] },
  { level: 150, sums: [1010, 1010, 1010, 1010, 1010, 1010, 1010] },
])('the levels up to $level add $sums in total', ({ level, sums }) => {
  expect(sumGains(ranges, 7, level)).toEqual(sums)
})

test('levels 8 to 14 add what the second range says, although it begins at level 11', () => {
  const uneven = [{ lastLevel: 10, gainsByProperty: each(1) }, ranges[1]]
  expect(sumGains(uneven, 7, 14)).toEqual([101, 101, 101, 101, 101, 101, 101])
})

test.each([
  [1, 1],
  [70, 1],
  [71, 100],
  [141, 0],
])('reaching level %i adds %i', (level, gain) => {
  expect(getGainOfLevel(ranges, 7, level)).toBe(gain)
})

test('the amounts that single levels add make up the total', () => {
  for (const level of [5, 69, 71, 139]) {
    const steps = Array.from({ length: level }, (_, i) => getGainOfLevel(ranges, 7, i + 1))
    const total = sumGains(ranges, 7, level).reduce((sum, value) => sum + value)
    expect(steps.reduce((sum, value) => sum + value)).toBe(total)
  }
})
