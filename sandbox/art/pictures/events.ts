import { Path2D } from '@napi-rs/canvas'
import { drawGlyph } from '../glyphs'
import {
  drawGlow,
  fillShape,
  paintPicture,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
} from '../paint'
import { type Hue, tones } from '../palette'
import { circle, insetRect, type Point, polygon } from '../shapes'
import { backdrop } from './backgrounds'

/** A hexagon whose corners are joined by lines of light. Each corner has the sign of an attribute. */
export function hexagon(width: number, height: number, corners: readonly Point[], glyphs: readonly string[]) {
  const canvas = backdrop(width, height, 'night', 0.3)
  const pen = canvas.getContext('2d')
  const average = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0) / values.length
  const middleX = average(corners.map(([x]) => x))
  const middleY = average(corners.map(([, y]) => y))
  const hexagonOfSize = (size: number) =>
    polygon(corners.map(([x, y]) => [middleX + (x - middleX) * size, middleY + (y - middleY) * size]))
  for (const size of [1, 0.66, 0.33]) {
    fillShape(pen, hexagonOfSize(size), withOpacity(tones.jade[1], 0.12))
    strokeShape(pen, hexagonOfSize(size), withOpacity(tones.gold[0], 0.35 + 0.3 * size), 1 + 2 * size)
  }
  corners.forEach(([x, y], i) => {
    fillShape(pen, circle(x, y, 21), withOpacity(tones.jade[2], 0.9))
    strokeShape(pen, circle(x, y, 21), tones.gold[1], 2)
    drawGlyph(pen, glyphs[i]!, 28, { x, y })
  })
  return canvas
}

/** A red paper envelope with a golden seal. */
export function envelope(glyph: string, hue: Hue) {
  const [width, height] = [120, 150]
  const [light, middle, dark] = tones.cinnabar
  return paintPicture(width, height, pen => {
    fillShape(pen, insetRect(pen, 6, 10), verticalGradient(pen, 0, height, [light, middle, dark]))
    const flap = new Path2D('M6 10 Q60 92 114 10')
    fillShape(pen, flap, withOpacity(dark, 0.55))
    strokeShape(pen, insetRect(pen, 7, 10), tones.gold[1], 3)
    drawGlyph(pen, glyph, 62, { y: 76, hue })
  })
}

/** A demon's soul: an icon in a soft light. */
export function demonSoul(glyph: string, hue: Hue) {
  return paintPicture(56, 56, pen => {
    drawGlow(pen, 28, 28, 28, withOpacities(tones[hue][0], 0.7, 0))
    drawGlyph(pen, glyph, 44, { hue })
  })
}
