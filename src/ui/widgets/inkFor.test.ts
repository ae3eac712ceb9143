import { expect, test } from 'vitest'
import { ColorType } from '../../data/ColorType'
import type { Color } from '../../engine/geometry'
import { inkFor } from './inkFor'

/** The rows of lists, the clearest of the boards. */
const BOARD = { r: 27, g: 56, b: 54 }

const lightOf = ({ r, g, b }: Readonly<Color>) =>
  0.2126 * (r / 255) ** 2.2 + 0.7152 * (g / 255) ** 2.2 + 0.0722 * (b / 255) ** 2.2

const hueOf = ({ r, g, b }: Readonly<Color>) =>
  Math.atan2(Math.sqrt(3) * (g ** 2.2 - b ** 2.2), 2 * r ** 2.2 - g ** 2.2 - b ** 2.2)

test('every colour of the game is read on the boards, and keeps its hue', () => {
  const { itemColorList, red, green, purple, gray, smoke, orange, nameBlue } = ColorType
  for (const color of [...itemColorList, red, green, purple, gray, smoke, orange, nameBlue]) {
    const ink = inkFor(color)
    expect((lightOf(ink) + 0.05) / (lightOf(BOARD) + 0.05)).toBeGreaterThan(4.5)
    expect(hueOf(ink)).toBeCloseTo(hueOf(color), 1)
  }
})

test('what reads well, and ink for paper, stays as it is', () => {
  for (const color of [ColorType.system, ColorType.yellow, ColorType.black, { r: 40, g: 30, b: 20 }])
    expect(inkFor(color)).toBe(color)
})
