import { seededRandom } from '../../seededRandom'
import { drawGlyph } from '../glyphs'
import {
  drawGlow,
  fillPicture,
  fillShape,
  horizontalGradient,
  metalGradient,
  mixColors,
  type Pen,
  paintAround,
  paintPicture,
  radialGradient,
  strokeShape,
  withOpacities,
  withOpacity,
  withSavedState,
  writeText,
} from '../paint'
import { type Hue, palette, tones } from '../palette'
import { circle, insetCircle, polygon, star } from '../shapes'

/**
 * An item's icon: a glyph and its colour, the colour of the background, and a small glyph in the corner that shows for
 * which companion the item is.
 */
export type Icon = readonly [glyph: string, hue: Hue, background: Hue, owner?: string]

/** The background of an icon: lit from the upper left and dark towards the edge, so that the item stands out. */
function drawIconBackground(pen: Pen, hue: Hue, seed: number) {
  const size = pen.canvas.width
  const [light, middle, dark] = tones[hue]
  const deep = mixColors(dark, palette.ink, 0.45)
  const litFromUpperLeft = radialGradient(pen, size * 0.4, size * 0.36, size * 0.82, [
    [0, mixColors(middle, light, 0.12)],
    [0.45, mixColors(middle, deep, 0.5)],
    [1, deep],
  ])
  fillPicture(pen, litFromUpperLeft)
  const random = seededRandom(seed)
  for (let i = 0; i < 9; i++) {
    const color = withOpacity(light, 0.05 + random() * 0.09)
    fillShape(pen, circle(random() * size, random() * size, size * (0.06 + random() * 0.22)), color)
  }
}

function drawSparkles(pen: Pen, count: number, seed: number) {
  const size = pen.canvas.width
  const random = seededRandom(seed)
  for (let i = 0; i < count; i++) {
    const color = withOpacity('#ffffff', 0.6 + random() * 0.4)
    const reach = size * (0.03 + random() * 0.05)
    const x = size * (0.12 + random() * 0.76)
    const y = size * (0.12 + random() * 0.76)
    fillShape(pen, star(x, y, reach, reach * 0.25, 4), color)
  }
}

/** An item's icon. Appearance equipment has three grades, each more splendid than the one before. */
export function itemIcon([glyph, hue, background, owner]: Icon, grade: number) {
  return paintPicture(60, 60, pen => {
    drawIconBackground(pen, background, glyph.length * 7 + grade)
    if (grade > 0) {
      const light = [withOpacity('#fff3c0', 0.35 * grade), withOpacity('#ffcf60', 0)]
      drawGlow(pen, 30, 30, 32, light)
    }
    drawGlyph(pen, glyph, 46, { hue: grade === 2 ? 'gold' : hue, rim: 2 })
    drawSparkles(pen, 1 + grade * 3, glyph.length)
    if (owner) drawOwnerMark(pen, owner)
    if (grade > 0) drawGradeFrame(pen, grade === 1 ? 'jade' : 'gold')
  })
}

/** The small glyph in the corner that shows for which companion an item is. */
function drawOwnerMark(pen: Pen, glyph: string) {
  const middle = { x: 14, y: 14 }
  fillShape(pen, circle(middle.x, middle.y, 13), withOpacity(palette.inkDeep, 0.8))
  drawGlyph(pen, glyph, 21, { ...middle, hue: 'parchment', rim: 0.6 })
}

function drawGradeFrame(pen: Pen, hue: Hue) {
  pen.strokeStyle = metalGradient(pen, hue)
  pen.lineWidth = 3
  pen.strokeRect(1.5, 1.5, 57, 57)
}

/** A skill's icon, round like the buttons that show it. */
export function skillIcon(glyph: string, background: Hue) {
  return paintPicture(72, 72, pen => {
    pen.clip(insetCircle(pen, 0))
    drawIconBackground(pen, background, glyph.length * 3)
    drawRays(pen, background)
    drawGlyph(pen, glyph, 48, { hue: 'parchment', rim: 2.4 })
    drawSparkles(pen, 4, glyph.length)
    strokeShape(pen, insetCircle(pen, 1.5), metalGradient(pen), 2.5)
  })
}

/** Rays of light from the middle of a skill's icon. */
function drawRays(pen: Pen, hue: Hue) {
  const [light, middle] = tones[hue]
  const ray = polygon([
    [0, 0],
    [50, -5],
    [50, 5],
  ])
  withSavedState(pen, () => {
    pen.translate(36, 36)
    pen.globalCompositeOperation = 'lighter'
    paintAround(pen, 14, () =>
      fillShape(pen, ray, radialGradient(pen, 0, 0, 50, [withOpacity(light, 0.3), withOpacity(middle, 0)])),
    )
  })
}

/** A player's title in gold on a coloured ribbon that fades at both ends. */
export function title(name: string, hue: Hue) {
  const [, middle, dark] = tones[hue]
  return paintPicture(180, 50, pen => {
    const ribbon = [withOpacity(dark, 0), ...withOpacities(middle, 0.95, 0.95), withOpacity(dark, 0)]
    pen.fillStyle = horizontalGradient(pen, 0, 180, ribbon)
    pen.fillRect(0, 11, 180, 28)
    const goldLine = [withOpacity(palette.gold, 0), palette.goldLight, withOpacity(palette.gold, 0)]
    pen.fillStyle = horizontalGradient(pen, 0, 180, goldLine)
    pen.fillRect(0, 10, 180, 1.5)
    pen.fillRect(0, 38.5, 180, 1.5)
    writeText(pen, name, name.length > 3 ? 32 : 37, { rim: 2.6 })
  })
}
