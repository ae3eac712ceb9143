import { seededRandom } from '../../seededRandom'
import { placedGlyph } from '../glyphs'
import { star } from '../interface/shapes'
import { circle, linearGradient, picture, radialGradient, withOpacity } from '../paint'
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
    pen.fillStyle = linearGradient(pen, 0, 0, 0, height, ['#0a1230', '#14234a', '#1b3350'])
    pen.fillRect(0, 0, width, height)
    pen.fillStyle = radialGradient(pen, width / 2, height / 2, width / 2, [
      withOpacity(middle, 0.35),
      withOpacity(middle, 0),
    ])
    pen.fillRect(0, 0, width, height)
    for (let i = 0; i < 240; i++) {
      pen.fillStyle = withOpacity('#ffffff', 0.15 + random() * 0.5)
      pen.fill(circle(random() * width, random() * height, 0.4 + random() * 1.1))
    }
    pen.fillStyle = withOpacity(light, 0.13)
    pen.fill(placedGlyph(sign, width / 2, height / 2, height * 0.66))
    pen.strokeStyle = withOpacity(light, 0.6)
    pen.lineWidth = 2.5
    pen.beginPath()
    for (const [x, y] of points) pen.lineTo(x, y)
    pen.stroke()
    for (const [x, y] of points) {
      pen.fillStyle = radialGradient(pen, x, y, 26, [withOpacity(light, 0.7), withOpacity(light, 0)])
      pen.fill(circle(x, y, 26))
      pen.fillStyle = '#ffffff'
      pen.fill(star(x, y, 11, 2.6, 4))
    }
  })
}
