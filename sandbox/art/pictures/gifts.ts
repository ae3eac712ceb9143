import { drawGlyph } from '../glyphs'
import {
  drawGlow,
  drawMetalEdge,
  fillPicture,
  fillShape,
  horizontalGradient,
  type Paint,
  type Pen,
  paintPicture,
  verticalGradient,
  withOpacities,
  withOpacity,
  withSavedState,
  writeText,
} from '../paint'
import { type Hue, palette, tones } from '../palette'
import { insetRect, roundRect, sparkle } from '../shapes'
import { backdrop, type Weather } from './backgrounds'

/** An icon with its middle at (x, y). */
export interface PosterIcon {
  glyph: string
  hue: Hue
  x: number
  y: number
  size: number
}

function drawFrame(pen: Pen, cornerRadius: number) {
  drawMetalEdge(pen, insetRect(pen, 2, cornerRadius), { rimWidth: 4, metalWidth: 2 })
}

/** Paints a picture inside a frame that covers its edge. */
function framedPicture(width: number, height: number, cornerRadius: number, paint: Paint) {
  return paintPicture(width, height, pen => {
    withSavedState(pen, () => {
      pen.clip(insetRect(pen, 2, cornerRadius))
      paint(pen)
    })
    drawFrame(pen, cornerRadius)
  })
}

function drawSparkle(pen: Pen, x: number, y: number, size: number) {
  fillShape(pen, sparkle(x, y, size), '#ffffff')
}

/** The header of a page of gifts: its title and an icon over a landscape. */
export function banner(width: number, height: number, text: string, weather: Weather, glyph: string) {
  const canvas = framedPicture(width, height, 14, pen => {
    pen.drawImage(backdrop(width, height, weather, 0.05), 0, 0)
    const shadeBehindText = horizontalGradient(pen, 0, width, withOpacities(palette.ink, 0.75, 0.1))
    fillPicture(pen, shadeBehindText)
    const iconX = width - height
    drawGlow(pen, iconX, height / 2, height, withOpacities('#ffe9a0', 0.7, 0))
    drawGlyph(pen, glyph, height * 0.78, { x: iconX })
    drawSparkle(pen, iconX - height * 0.42, height * 0.28, 9)
    drawSparkle(pen, iconX + height * 0.46, height * 0.66, 7)
  })
  const size = height * 0.5
  const left = 32
  writeText(canvas.getContext('2d'), text, size, { x: left + (text.length * size) / 2, rim: 3 })
  return canvas
}

/** A landscape in a golden frame, with shining icons in it. */
export function poster(
  width: number,
  height: number,
  weather: Weather,
  darkness: number,
  icons: readonly PosterIcon[] = [],
) {
  return framedPicture(width, height, 16, pen => {
    pen.drawImage(backdrop(width, height, weather, darkness), 0, 0)
    for (const { glyph, hue, x, y, size } of icons) {
      drawGlow(pen, x, y, size * 0.9, withOpacities(tones[hue][0], 0.65, 0))
      drawGlyph(pen, glyph, size, { x, y, hue })
      drawSparkle(pen, x - size * 0.4, y - size * 0.36, size / 9)
      drawSparkle(pen, x + size * 0.42, y + size * 0.2, size / 12)
    }
  })
}

/** The background of the first three places in a ranking. It is dark at the bottom, where the names are. */
export function podium(width: number, height: number) {
  return framedPicture(width, height, 16, pen => {
    pen.drawImage(backdrop(width, height, 'night', 0.5), 0, 0)
    fillPicture(pen, verticalGradient(pen, height - 90, height, withOpacities('#050b0d', 0, 0.7, 0.75)))
  })
}

/** A large button with its text painted on it. */
export function buttonFace(text: string, hue: Hue) {
  const [width, height] = [218, 66]
  const [, middle, dark] = tones[hue]
  return paintPicture(width, height, pen => {
    fillShape(pen, insetRect(pen, 3, 30), verticalGradient(pen, 0, height, [middle, dark]))
    const reflection = roundRect(9, 7, width - 18, height / 2 - 6, 22)
    fillShape(pen, reflection, verticalGradient(pen, 4, height / 2, withOpacities('#ffffff', 0.4, 0)))
    drawFrame(pen, 31)
    writeText(pen, text, 34, { rim: 2.5 })
  })
}

/** An icon in a glow of its colour, for gift packs and offers. */
export function glowingIcon(glyph: string, hue: Hue) {
  const [light, middle] = tones[hue]
  return paintPicture(170, 170, pen => {
    drawGlow(pen, 85, 85, 85, [withOpacity(light, 0.7), ...withOpacities(middle, 0.25, 0)])
    drawGlyph(pen, glyph, 124, { hue })
    drawSparkle(pen, 36, 40, 12)
    drawSparkle(pen, 138, 116, 9)
  })
}

/** The background of the lucky treasure: a landscape with a glow in its middle. */
export function treasureBoard(width: number, height: number) {
  return framedPicture(width, height, 20, pen => {
    pen.drawImage(backdrop(width, height, 'dusk', 0.35), 0, 0)
    const light = [withOpacity('#ffe9a0', 0.55), withOpacity('#ffcf50', 0)]
    drawGlow(pen, width / 2, height / 2, height * 0.5, light)
  })
}
