import { dice } from '../../dice'
import { placedGlyph } from '../glyphs'
import { star } from '../interface/shapes'
import { circle, fade, glow, picture, ramp } from '../paint'
import { type Hue, tones } from '../palette'

/** The night sky with the stars of a soul, and the shape that people see in them. */
export function constellation(
  width: number,
  height: number,
  sign: string,
  hue: Hue,
  points: readonly (readonly [x: number, y: number])[],
) {
  return picture(width, height, pen => {
    const [light, middle] = tones[hue]
    const random = dice(width + sign.length)
    pen.fillStyle = ramp(pen, 0, 0, 0, height, ['#0a1230', '#14234a', '#1b3350'])
    pen.fillRect(0, 0, width, height)
    pen.fillStyle = glow(pen, width / 2, height / 2, width / 2, [fade(middle, 0.35), fade(middle, 0)])
    pen.fillRect(0, 0, width, height)
    for (let i = 0; i < 240; i++) {
      pen.fillStyle = fade('#ffffff', 0.15 + random() * 0.5)
      pen.fill(circle(random() * width, random() * height, 0.4 + random() * 1.1))
    }
    pen.fillStyle = fade(light, 0.13)
    pen.fill(placedGlyph(sign, width / 2, height / 2, height * 0.66))
    pen.strokeStyle = fade(light, 0.6)
    pen.lineWidth = 2.5
    pen.beginPath()
    for (const [x, y] of points) pen.lineTo(x, y)
    pen.stroke()
    for (const [x, y] of points) {
      pen.fillStyle = glow(pen, x, y, 26, [fade(light, 0.7), fade(light, 0)])
      pen.fill(circle(x, y, 26))
      pen.fillStyle = '#ffffff'
      pen.fill(star(x, y, 11, 2.6, 4))
    }
  })
}
