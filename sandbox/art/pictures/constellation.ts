import { seededRandom } from '../../seededRandom'
import { placedGlyph } from '../glyphs'
import { star } from '../interface/shapes'
import {
  circle,
  fillShape,
  picture,
  radialGradient,
  verticalGradient,
  withOpacities,
  withOpacity,
} from '../paint'
import { type Hue, tones } from '../palette'

/** The night sky with a soul's constellation, and the shape that people see in it. */
export function constellation(
  width: number,
  height: number,
  sign: string,
  hue: Hue,
  points: readonly (readonly [x: number, y: number])[],
) {
  return picture(width, height, pen => {
    const [light, middle] = tones[hue]
    const random = seededRandom(width + sign.length)
    pen.fillStyle = verticalGradient(pen, 0, height, ['#0a1230', '#14234a', '#1b3350'])
    pen.fillRect(0, 0, width, height)
    pen.fillStyle = radialGradient(pen, width / 2, height / 2, width / 2, withOpacities(middle, 0.35, 0))
    pen.fillRect(0, 0, width, height)
    for (let i = 0; i < 240; i++) {
      pen.fillStyle = withOpacity('#ffffff', 0.15 + random() * 0.5)
      pen.fill(circle(random() * width, random() * height, 0.4 + random() * 1.1))
    }
    fillShape(pen, placedGlyph(sign, width / 2, height / 2, height * 0.66), withOpacity(light, 0.13))
    pen.strokeStyle = withOpacity(light, 0.6)
    pen.lineWidth = 2.5
    pen.beginPath()
    for (const [x, y] of points) pen.lineTo(x, y)
    pen.stroke()
    for (const [x, y] of points) {
      fillShape(pen, circle(x, y, 26), radialGradient(pen, x, y, 26, withOpacities(light, 0.7, 0)))
      fillShape(pen, star(x, y, 11, 2.6, 4), '#ffffff')
    }
  })
}
