import { seededRandom } from '../../seededRandom'
import { placedGlyph } from '../glyphs'
import {
  drawGlow,
  fillPicture,
  fillShape,
  type Pen,
  paintPicture,
  radialGradient,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
} from '../paint'
import { type Hue, tones } from '../palette'
import { circle, line, type Point, star } from '../shapes'

/** The night sky with a soul's constellation, and the shape that people see in it. */
export function constellation(
  width: number,
  height: number,
  glyph: string,
  hue: Hue,
  starPlaces: readonly [Point, ...Point[]],
) {
  const [light, middle] = tones[hue]
  return paintPicture(width, height, pen => {
    fillPicture(pen, verticalGradient(pen, 0, height, ['#0a1230', '#14234a', '#1b3350']))
    drawGlow(pen, width / 2, height / 2, width / 2, withOpacities(middle, 0.35, 0))
    drawSmallStars(pen, width + glyph.length)
    fillShape(pen, placedGlyph(glyph, width / 2, height / 2, height * 0.66), withOpacity(light, 0.13))
    strokeShape(pen, line(...starPlaces), withOpacity(light, 0.6), 2.5)
    for (const [x, y] of starPlaces) {
      fillShape(pen, circle(x, y, 26), radialGradient(pen, x, y, 26, withOpacities(light, 0.7, 0)))
      fillShape(pen, star(x, y, 11, 2.6, 4), '#ffffff')
    }
  })
}

function drawSmallStars(pen: Pen, seed: number) {
  const { width, height } = pen.canvas
  const random = seededRandom(seed)
  for (let i = 0; i < 240; i++) {
    const color = withOpacity('#ffffff', 0.15 + random() * 0.5)
    fillShape(pen, circle(random() * width, random() * height, 0.4 + random() * 1.1), color)
  }
}
