import { expect, test } from 'vitest'
import { ColorType } from '../../data/ColorType'
import type { Color } from '../../engine/geometry'
import { toReadableColor } from './toReadableColor'

/** The colour of list rows, the brightest background for texts. */
const BOARD = { r: 27, g: 56, b: 54 }

const getLight = ({ r, g, b }: Readonly<Color>) =>
  0.2126 * (r / 255) ** 2.2 + 0.7152 * (g / 255) ** 2.2 + 0.0722 * (b / 255) ** 2.2

const getHue = ({ r, g, b }: Readonly<Color>) =>
  Math.atan2(Math.sqrt(3) * (g ** 2.2 - b ** 2.2), 2 * r ** 2.2 - g ** 2.2 - b ** 2.2)

test('every text colour of the game becomes readable on list rows and keeps its hue', () => {
  const { itemColorList, red, green, purple, gray, smoke, orange, nameBlue } = ColorType
  for (const color of [...itemColorList, red, green, purple, gray, smoke, orange, nameBlue]) {
    const ink = toReadableColor(color)
    expect((getLight(ink) + 0.05) / (getLight(BOARD) + 0.05)).toBeGreaterThan(4.5)
    expect(getHue(ink)).toBeCloseTo(getHue(color), 1)
  }
})

test('text colours that are readable, or meant for bright paper, do not change', () => {
  for (const color of [ColorType.system, ColorType.yellow, ColorType.black, { r: 40, g: 30, b: 20 }])
    expect(toReadableColor(color)).toBe(color)
})
