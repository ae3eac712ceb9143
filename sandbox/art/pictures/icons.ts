import { dice } from '../../dice'
import { drawGlyph } from '../glyphs'
import { star } from '../interface/shapes'
import { circle, fade, glow, mix, type Pen, picture, ramp, trim, withPen, write } from '../paint'
import { type Hue, palette, tones } from '../palette'

/** A sign of the icon set, its colour and that of its ground; a small one in the corner says for whom it is. */
export type Icon = readonly [glyph: string, hue: Hue, ground: Hue, owner?: string]

/** The grounds of icons: lit from the upper left, dark towards the edge, so that the thing stands out. */
function ground(pen: Pen, size: number, hue: Hue, seed: number) {
  const [light, middle, dark] = tones[hue]
  const deep = mix(dark, palette.ink, 0.45)
  pen.fillStyle = glow(pen, size * 0.4, size * 0.36, size * 0.82, [
    [0, mix(middle, light, 0.12)],
    [0.45, mix(middle, deep, 0.5)],
    [1, deep],
  ])
  pen.fillRect(0, 0, size, size)
  const random = dice(seed)
  for (let i = 0; i < 9; i++) {
    pen.fillStyle = fade(light, 0.05 + random() * 0.09)
    pen.fill(circle(random() * size, random() * size, size * (0.06 + random() * 0.22)))
  }
}

function sparkles(pen: Pen, size: number, count: number, seed: number) {
  const random = dice(seed)
  for (let i = 0; i < count; i++) {
    pen.fillStyle = fade('#ffffff', 0.6 + random() * 0.4)
    const reach = size * (0.03 + random() * 0.05)
    pen.fill(star(size * (0.12 + random() * 0.76), size * (0.12 + random() * 0.76), reach, reach * 0.25, 4))
  }
}

/** An item's icon. Advance equipment grows more splendid in three grades. */
export function thing([sign, hue, of, owner]: Icon, grade: number) {
  const size = 60
  return picture(size, size, pen => {
    ground(pen, size, of, sign.length * 7 + grade)
    if (grade > 0) {
      pen.fillStyle = glow(pen, 30, 30, 32, [fade('#fff3c0', 0.35 * grade), fade('#ffcf60', 0)])
      pen.fillRect(0, 0, size, size)
    }
    drawGlyph(pen, sign, 30, 30, 46, { hue: grade === 2 ? 'gold' : hue, rim: 2 })
    sparkles(pen, size, 1 + grade * 3, sign.length)
    if (owner) {
      pen.fillStyle = fade(palette.inkDeep, 0.8)
      pen.fill(circle(14, 14, 13))
      drawGlyph(pen, owner, 14, 14, 21, { hue: 'parchment', rim: 0.6 })
    }
    if (grade === 0) return
    pen.strokeStyle = trim(pen, size, size, grade === 1 ? 'jade' : 'gold')
    pen.lineWidth = 3
    pen.strokeRect(1.5, 1.5, size - 3, size - 3)
  })
}

/** Round, as the buttons are on which they lie. */
export function skillIcon(sign: string, of: Hue) {
  const size = 72
  return picture(size, size, pen => {
    pen.clip(circle(36, 36, 36))
    ground(pen, size, of, sign.length * 3)
    withPen(pen, () => {
      pen.translate(36, 36)
      pen.globalCompositeOperation = 'lighter'
      for (let i = 0; i < 14; i++) {
        pen.rotate((Math.PI * 2) / 14)
        pen.fillStyle = glow(pen, 0, 0, 50, [fade(tones[of][0], 0.3), fade(tones[of][1], 0)])
        pen.beginPath()
        pen.moveTo(0, 0)
        pen.lineTo(50, -5)
        pen.lineTo(50, 5)
        pen.fill()
      }
    })
    drawGlyph(pen, sign, 36, 36, 48, { hue: 'parchment', rim: 2.4 })
    sparkles(pen, size, 4, sign.length)
    pen.strokeStyle = trim(pen, size, size)
    pen.lineWidth = 2.5
    pen.stroke(circle(36, 36, 34.5))
  })
}

/** A title in gold on a ribbon of the colour of its rank. */
export function title(name: string, hue: Hue) {
  const [, middle, dark] = tones[hue]
  return picture(180, 50, pen => {
    pen.fillStyle = ramp(pen, 0, 0, 180, 0, [
      fade(dark, 0),
      fade(middle, 0.95),
      fade(middle, 0.95),
      fade(dark, 0),
    ])
    pen.fillRect(0, 11, 180, 28)
    pen.fillStyle = ramp(pen, 0, 0, 180, 0, [fade(palette.gold, 0), palette.goldLight, fade(palette.gold, 0)])
    pen.fillRect(0, 10, 180, 1.5)
    pen.fillRect(0, 38.5, 180, 1.5)
    write(pen, name, 90, 25, name.length > 3 ? 32 : 37, { rim: 2.6 })
  })
}
