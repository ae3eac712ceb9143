import { drawGlyph } from '../glyphs'
import { star } from '../interface/shapes'
import {
  circle,
  fillShape,
  insetRect,
  linearGradient,
  metalGradient,
  picture,
  radialGradient,
  strokeShape,
  withOpacity,
  withPen,
  write,
} from '../paint'
import { type Hue, palette, tones } from '../palette'
import { drawMist, drawMountains, drawSky, moods } from './landscape'

export type Fairy = readonly [mood: keyof typeof moods, glyph: string, word: string, hue: Hue]

/** A weapon or a treasure of the atlas, large and shining. */
export function relic(sign: string, hue: Hue) {
  const [light, middle] = tones[hue]
  return picture(200, 240, pen => {
    pen.fillStyle = radialGradient(pen, 100, 120, 100, [
      withOpacity(light, 0.75),
      withOpacity(middle, 0.35),
      withOpacity(middle, 0),
    ])
    pen.fillRect(0, 0, 200, 240)
    drawGlyph(pen, sign, 168, { y: 118, hue, rim: 4 })
    for (const [x, y, size] of [
      [44, 60, 13],
      [160, 84, 9],
      [62, 184, 9],
      [150, 178, 14],
    ] as const) {
      fillShape(pen, star(x, y, size, size * 0.2, 4), '#ffffff')
    }
  })
}

export function tab(sign: string, hue: Hue) {
  return picture(56, 56, pen => drawGlyph(pen, sign, 48, { hue }))
}

/** A fairy's card. Without a face it is the back that all cards share. */
export function card(face?: Fairy) {
  return picture(160, 220, pen => {
    const edge = insetRect(pen, 3, 12)
    withPen(pen, () => {
      pen.clip(edge)
      if (!face) {
        pen.fillStyle = radialGradient(pen, 80, 110, 130, ['#2b6e5f', '#123f3a', '#0b1d20'])
        pen.fillRect(0, 0, 160, 220)
        drawGlyph(pen, 'yin-yang', 100, { hue: 'jade' })
        return
      }
      const [weather, sign, word, hue] = face
      const mood = moods[weather]
      drawSky(pen, 160, 220, { ...mood, moon: { ...mood.moon, x: 0.7, y: 0.2, radius: 17 } }, 5)
      drawMountains(pen, 160, 190, mood, { depth: 0.3, tall: 110, count: 3, seed: word.charCodeAt(0) })
      drawMist(pen, 160, 176, 30, mood, 3, 0.7)
      drawGlyph(pen, sign, 92, { y: 106, hue })
      write(pen, word, 46, { y: 186, rim: 3 })
    })
    strokeShape(pen, edge, palette.inkDeep, 6)
    strokeShape(pen, edge, metalGradient(pen), 3.5)
    for (const [x, y] of [
      [14, 14],
      [146, 14],
      [14, 206],
      [146, 206],
    ] as const) {
      fillShape(
        pen,
        circle(x, y, 3.4),
        linearGradient(pen, x - 4, y - 4, x + 4, y + 4, [palette.goldPale, palette.gold]),
      )
    }
  })
}

/** A wedding ring or the token of an oath, from plain to splendid. */
export function pledge(sign: string, grade: number) {
  const hue = (['ash', 'jade', 'gold'] as const)[grade] ?? 'gold'
  return picture(100, 100, pen => {
    pen.fillStyle = radialGradient(pen, 50, 50, 50, [
      withOpacity(tones[hue][0], 0.2 + grade * 0.25),
      withOpacity(tones[hue][1], 0),
    ])
    pen.fillRect(0, 0, 100, 100)
    drawGlyph(pen, sign, 74, { hue })
    for (let i = 0; i < grade; i++) {
      fillShape(pen, star(26 + i * 48, 24 + i * 8, 8, 1.8, 4), '#ffffff')
    }
  })
}
