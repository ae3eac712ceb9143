import { drawGlyph } from '../glyphs'
import {
  circle,
  fillShape,
  insetRect,
  type Pen,
  picture,
  radialGradient,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withPen,
} from '../paint'
import { type Hue, tones } from '../palette'
import { backdrop } from './backgrounds'

type Corner = readonly [x: number, y: number]

/** Six corners joined by lines of light. Each stands for an attribute. */
export function hexagon(width: number, height: number, corners: readonly Corner[], signs: readonly string[]) {
  const canvas = backdrop(width, height, 'night', 0.3)
  const pen = canvas.getContext('2d')
  const middle = [0, 1].map(i => corners.reduce((sum, corner) => sum + corner[i]!, 0) / corners.length)
  const [cx = 0, cy = 0] = middle
  for (const part of [1, 0.66, 0.33]) {
    withPen(pen, () => {
      pen.beginPath()
      for (const [x, y] of corners) pen.lineTo(cx + (x - cx) * part, cy + (y - cy) * part)
      pen.closePath()
      pen.fillStyle = withOpacity(tones.jade[1], 0.12)
      pen.fill()
      pen.strokeStyle = withOpacity(tones.gold[0], 0.35 + 0.3 * part)
      pen.lineWidth = 1 + 2 * part
      pen.stroke()
    })
  }
  corners.forEach(([x, y], i) => {
    fillShape(pen, circle(x, y, 21), withOpacity(tones.jade[2], 0.9))
    strokeShape(pen, circle(x, y, 21), tones.gold[1], 2)
    drawGlyph(pen, signs[i]!, 28, { x, y })
  })
  return canvas
}

/** A red paper envelope with a golden seal. */
export function envelope(sign: string, hue: Hue) {
  const [width, height] = [120, 150]
  const [light, middle, dark] = tones.cinnabar
  return picture(width, height, pen => {
    fillShape(pen, insetRect(pen, 6, 10), verticalGradient(pen, 0, height, [light, middle, dark]))
    pen.fillStyle = withOpacity(dark, 0.55)
    pen.beginPath()
    pen.moveTo(6, 10)
    pen.quadraticCurveTo(width / 2, 92, width - 6, 10)
    pen.fill()
    strokeShape(pen, insetRect(pen, 7, 10), tones.gold[1], 3)
    drawGlyph(pen, sign, 62, { y: 76, hue })
  })
}

/** A demon's soul: an icon in a soft light. */
export function soul(sign: string, hue: Hue) {
  const size = 56
  return picture(size, size, pen => {
    drawShine(pen, size, hue)
    drawGlyph(pen, sign, 44, { hue })
  })
}

/** A soft light that fills a square. */
export function drawShine(pen: Pen, size: number, hue: Hue) {
  const [light] = tones[hue]
  pen.fillStyle = radialGradient(pen, size / 2, size / 2, size / 2, withOpacities(light, 0.7, 0))
  pen.fillRect(0, 0, size, size)
}
