import { expect, test } from 'vitest'
import { widthFor } from './Stage'

test.each([
  ['a phone', 1136, 640, 1136],
  ['a phone that is still held upright', 640, 1136, 1136],
  ['a tablet', 1024, 768, 960],
  ['a very long phone', 2400, 1000, 1386],
])('the design window for %s (%i by %i) is %i points wide', (_device, width, height, expected) => {
  expect(widthFor({ width, height })).toBe(expected)
})
