import { seededRandom } from '../../seededRandom'
import { drawGlyph } from '../glyphs'
import { star } from '../interface/shapes'
import {
  circle,
  fillShape,
  horizontalGradient,
  metalGradient,
  mix,
  type Pen,
  picture,
  radialGradient,
  strokeShape,
  withOpacity,
  withPen,
  write,
} from '../paint'
import { type Hue, palette, tones } from '../palette'

/**
 * An item's icon: a glyph and its colour, the colour of the background, and a small glyph in the corner that shows for
 * which companion the item is.
 */
export type Icon = readonly [glyph: string, hue: Hue, ground: Hue, owner?: string]

/** The background of an icon: lit from the upper left and dark towards the edge, so that the item stands out. */
function drawIconBackground(pen: Pen, size: number, hue: Hue, seed: number) {
  const [light, middle, dark] = tones[hue]
  const deep = mix(dark, palette.ink, 0.45)
  pen.fillStyle = radialGradient(pen, size * 0.4, size * 0.36, size * 0.82, [
    [0, mix(middle, light, 0.12)],
    [0.45, mix(middle, deep, 0.5)],
    [1, deep],
  ])
  pen.fillRect(0, 0, size, size)
  const random = seededRandom(seed)
  for (let i = 0; i < 9; i++) {
    pen.fillStyle = withOpacity(light, 0.05 + random() * 0.09)
    pen.fill(circle(random() * size, random() * size, size * (0.06 + random() * 0.22)))
  }
}

function drawSparkles(pen: Pen, size: number, count: number, seed: number) {
  const random = seededRandom(seed)
  for (let i = 0; i < count; i++) {
    pen.fillStyle = withOpacity('#ffffff', 0.6 + random() * 0.4)
    const reach = size * (0.03 + random() * 0.05)
    pen.fill(star(size * (0.12 + random() * 0.76), size * (0.12 + random() * 0.76), reach, reach * 0.25, 4))
  }
}

/** An item's icon. Appearance equipment has three grades, each more splendid than the one before. */
export function itemIcon([sign, hue, ground, owner]: Icon, grade: number) {
  const size = 60
  return picture(size, size, pen => {
    drawIconBackground(pen, size, ground, sign.length * 7 + grade)
    if (grade > 0) {
      pen.fillStyle = radialGradient(pen, 30, 30, 32, [
        withOpacity('#fff3c0', 0.35 * grade),
        withOpacity('#ffcf60', 0),
      ])
      pen.fillRect(0, 0, size, size)
    }
    drawGlyph(pen, sign, 46, { x: 30, y: 30, hue: grade === 2 ? 'gold' : hue, rim: 2 })
    drawSparkles(pen, size, 1 + grade * 3, sign.length)
    if (owner) {
      fillShape(pen, circle(14, 14, 13), withOpacity(palette.inkDeep, 0.8))
      drawGlyph(pen, owner, 21, { x: 14, y: 14, hue: 'parchment', rim: 0.6 })
    }
    if (grade === 0) return
    pen.strokeStyle = metalGradient(pen, grade === 1 ? 'jade' : 'gold')
    pen.lineWidth = 3
    pen.strokeRect(1.5, 1.5, size - 3, size - 3)
  })
}

/** Round, like the buttons that show it. */
export function skillIcon(sign: string, ground: Hue) {
  const size = 72
  return picture(size, size, pen => {
    pen.clip(circle(36, 36, 36))
    drawIconBackground(pen, size, ground, sign.length * 3)
    withPen(pen, () => {
      pen.translate(36, 36)
      pen.globalCompositeOperation = 'lighter'
      for (let i = 0; i < 14; i++) {
        pen.rotate((Math.PI * 2) / 14)
        pen.fillStyle = radialGradient(pen, 0, 0, 50, [
          withOpacity(tones[ground][0], 0.3),
          withOpacity(tones[ground][1], 0),
        ])
        pen.beginPath()
        pen.moveTo(0, 0)
        pen.lineTo(50, -5)
        pen.lineTo(50, 5)
        pen.fill()
      }
    })
    drawGlyph(pen, sign, 48, { x: 36, y: 36, hue: 'parchment', rim: 2.4 })
    drawSparkles(pen, size, 4, sign.length)
    strokeShape(pen, circle(36, 36, 34.5), metalGradient(pen), 2.5)
  })
}

/** A title in gold on a coloured ribbon. */
export function title(name: string, hue: Hue) {
  const [, middle, dark] = tones[hue]
  return picture(180, 50, pen => {
    pen.fillStyle = horizontalGradient(pen, 0, 180, [
      withOpacity(dark, 0),
      withOpacity(middle, 0.95),
      withOpacity(middle, 0.95),
      withOpacity(dark, 0),
    ])
    pen.fillRect(0, 11, 180, 28)
    pen.fillStyle = horizontalGradient(pen, 0, 180, [
      withOpacity(palette.gold, 0),
      palette.goldLight,
      withOpacity(palette.gold, 0),
    ])
    pen.fillRect(0, 10, 180, 1.5)
    pen.fillRect(0, 38.5, 180, 1.5)
    write(pen, name, name.length > 3 ? 32 : 37, { rim: 2.6 })
  })
}
