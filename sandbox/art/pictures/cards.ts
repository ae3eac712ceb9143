import { drawGlyph } from '../glyphs'
import {
  drawGlow,
  drawMetalEdge,
  fillPicture,
  fillShape,
  linearGradient,
  type Pen,
  paintPicture,
  radialGradient,
  withOpacities,
  withOpacity,
  withSavedState,
  writeText,
} from '../paint'
import { type Hue, palette, tones } from '../palette'
import { circle, insetRect, sparkle, star } from '../shapes'
import { drawMist, drawMountains, drawSky, moods } from './landscape'

export type FairyLook = readonly [mood: keyof typeof moods, glyph: string, word: string, hue: Hue]

/** A weapon or a treasure of the atlas, large and shining. */
export function relic(glyph: string, hue: Hue) {
  const [light, middle] = tones[hue]
  return paintPicture(200, 240, pen => {
    drawGlow(pen, 100, 120, 100, [withOpacity(light, 0.75), ...withOpacities(middle, 0.35, 0)])
    drawGlyph(pen, glyph, 168, { y: 118, hue, rim: 4 })
    fillShape(pen, sparkle(44, 60, 13), '#ffffff')
    fillShape(pen, sparkle(160, 84, 9), '#ffffff')
    fillShape(pen, sparkle(62, 184, 9), '#ffffff')
    fillShape(pen, sparkle(150, 178, 14), '#ffffff')
  })
}

export function atlasTab(glyph: string, hue: Hue) {
  return paintPicture(56, 56, pen => drawGlyph(pen, glyph, 48, { hue }))
}

/** A fairy's card. Without a fairy it is the back that all cards share. */
export function card(fairy?: FairyLook) {
  return paintPicture(160, 220, pen => {
    const edge = insetRect(pen, 3, 12)
    withSavedState(pen, () => {
      pen.clip(edge)
      if (fairy) drawCardFace(pen, fairy)
      else drawCardBack(pen)
    })
    drawMetalEdge(pen, edge, { rimWidth: 6, metalWidth: 3.5 })
    for (const x of [14, 146]) for (const y of [14, 206]) drawStud(pen, x, y)
  })
}

function drawCardBack(pen: Pen) {
  fillPicture(pen, radialGradient(pen, 80, 110, 130, ['#2b6e5f', '#123f3a', '#0b1d20']))
  drawGlyph(pen, 'yin-yang', 100, { hue: 'jade' })
}

function drawCardFace(pen: Pen, [weather, glyph, word, hue]: FairyLook) {
  const { width, height } = pen.canvas
  const mood = moods[weather]
  const moon = { ...mood.moon, x: 0.7, y: 0.2, radius: 17 }
  const view = { pen, width, height, mood: { ...mood, moon } }
  drawSky(view, 5)
  drawMountains(view, { bottom: 190, depth: 0.3, maxHeight: 110, count: 3, seed: word.charCodeAt(0) })
  drawMist(view, { y: 176, thickness: 30, seed: 3, strength: 0.7 })
  drawGlyph(pen, glyph, 92, { y: 106, hue })
  writeText(pen, word, 46, { y: 186, rim: 3 })
}

/** A golden stud in the corner of a card. */
function drawStud(pen: Pen, x: number, y: number) {
  const gold = linearGradient(pen, x - 4, y - 4, x + 4, y + 4, [palette.goldPale, palette.gold])
  fillShape(pen, circle(x, y, 3.4), gold)
}

const pledgeHues: readonly Hue[] = ['ash', 'jade', 'gold']

/** A wedding ring or the token of an oath. The higher its grade, the more splendid it is. */
export function pledge(glyph: string, grade: number) {
  const hue = pledgeHues[grade] ?? 'gold'
  const [light, middle] = tones[hue]
  return paintPicture(100, 100, pen => {
    drawGlow(pen, 50, 50, 50, [withOpacity(light, 0.2 + grade * 0.25), withOpacity(middle, 0)])
    drawGlyph(pen, glyph, 74, { hue })
    for (let i = 0; i < grade; i++) fillShape(pen, star(26 + i * 48, 24 + i * 8, 8, 1.8, 4), '#ffffff')
  })
}
