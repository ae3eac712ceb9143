import { drawGlyph } from '../glyphs'
import { circle, fade, glow, type Pen, picture, ramp, roundRect, withPen } from '../paint'
import { type Hue, tones } from '../palette'
import { ground } from './backgrounds'

type Corner = readonly [x: number, y: number]

/** Six corners joined by light: each stands for something that grows. */
export function hexagon(width: number, height: number, corners: readonly Corner[], signs: readonly string[]) {
  const canvas = ground(width, height, 'night', 0.3)
  const pen = canvas.getContext('2d')
  const middle = [0, 1].map(i => corners.reduce((sum, corner) => sum + corner[i]!, 0) / corners.length)
  const [cx = 0, cy = 0] = middle
  for (const part of [1, 0.66, 0.33]) {
    withPen(pen, () => {
      pen.beginPath()
      for (const [x, y] of corners) pen.lineTo(cx + (x - cx) * part, cy + (y - cy) * part)
      pen.closePath()
      pen.fillStyle = fade(tones.jade[1], 0.12)
      pen.fill()
      pen.strokeStyle = fade(tones.gold[0], 0.35 + 0.3 * part)
      pen.lineWidth = 1 + 2 * part
      pen.stroke()
    })
  }
  corners.forEach(([x, y], i) => {
    pen.fillStyle = fade(tones.jade[2], 0.9)
    pen.fill(circle(x, y, 21))
    pen.strokeStyle = tones.gold[1]
    pen.lineWidth = 2
    pen.stroke(circle(x, y, 21))
    drawGlyph(pen, signs[i]!, x, y, 28)
  })
  return canvas
}

/** A red paper envelope with a golden seal. */
export function envelope(sign: string, hue: Hue) {
  const [width, height] = [120, 150]
  const [light, middle, dark] = tones.cinnabar
  return picture(width, height, pen => {
    pen.fillStyle = ramp(pen, 0, 0, 0, height, [light, middle, dark])
    pen.fill(roundRect(6, 6, width - 12, height - 12, 10))
    pen.fillStyle = fade(dark, 0.55)
    pen.beginPath()
    pen.moveTo(6, 10)
    pen.quadraticCurveTo(width / 2, 92, width - 6, 10)
    pen.fill()
    pen.strokeStyle = tones.gold[1]
    pen.lineWidth = 3
    pen.stroke(roundRect(7, 7, width - 14, height - 14, 10))
    drawGlyph(pen, sign, width / 2, 76, 62, { hue })
  })
}

/** The soul of a demon: a flame with a face in it. */
export function soul(sign: string, hue: Hue) {
  const size = 56
  return picture(size, size, pen => {
    shine(pen, size, hue)
    drawGlyph(pen, sign, size / 2, size / 2, 44, { hue })
  })
}

/** A soft light that fills a square. */
export function shine(pen: Pen, size: number, hue: Hue) {
  const [light] = tones[hue]
  pen.fillStyle = glow(pen, size / 2, size / 2, size / 2, [fade(light, 0.7), fade(light, 0)])
  pen.fillRect(0, 0, size, size)
}
