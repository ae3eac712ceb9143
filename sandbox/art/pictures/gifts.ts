import { drawGlyph } from '../glyphs'
import { star } from '../interface/shapes'
import {
  fillShape,
  horizontalGradient,
  insetRect,
  metalGradient,
  type Pen,
  picture,
  radialGradient,
  roundRect,
  strokeShape,
  verticalGradient,
  withOpacities,
  withOpacity,
  withPen,
  write,
} from '../paint'
import { type Hue, palette, tones } from '../palette'
import { backdrop, type Weather } from './backgrounds'

/** An icon in a picture: its glyph, its colour, its middle and its size. */
type Sign = readonly [glyph: string, hue: Hue, x: number, y: number, size: number]

function drawFrame(pen: Pen, width: number, height: number, radius: number) {
  const edge = insetRect(pen, 2, radius)
  strokeShape(pen, edge, palette.inkDeep, 4)
  strokeShape(pen, edge, metalGradient(pen), 2)
}

function paintInFrame(pen: Pen, width: number, height: number, radius: number, paint: () => void) {
  withPen(pen, () => {
    pen.clip(insetRect(pen, 2, radius))
    paint()
  })
  drawFrame(pen, width, height, radius)
}

function drawSparkle(pen: Pen, x: number, y: number, size: number) {
  fillShape(pen, star(x, y, size, size * 0.2, 4), '#ffffff')
}

/** The header of a page of gifts: its title and an icon over a landscape. */
export function banner(width: number, height: number, text: string, weather: Weather, glyph: string) {
  return picture(width, height, pen => {
    paintInFrame(pen, width, height, 14, () => {
      pen.drawImage(backdrop(width, height, weather, 0.05), 0, 0)
      pen.fillStyle = horizontalGradient(pen, 0, width, withOpacities('#0b1618', 0.75, 0.1))
      pen.fillRect(0, 0, width, height)
      const x = width - height
      pen.fillStyle = radialGradient(pen, x, height / 2, height, withOpacities('#ffe9a0', 0.7, 0))
      pen.fillRect(0, 0, width, height)
      drawGlyph(pen, glyph, height * 0.78, { x })
      drawSparkle(pen, x - height * 0.42, height * 0.28, 9)
      drawSparkle(pen, x + height * 0.46, height * 0.66, 7)
    })
    const size = height * 0.5
    write(pen, text, size, { x: 32 + (text.length * size) / 2, rim: 3 })
  })
}

/** A landscape in a golden frame, with shining icons in it. */
export function poster(
  width: number,
  height: number,
  weather: Weather,
  darkness: number,
  signs: readonly Sign[] = [],
) {
  return picture(width, height, pen => {
    paintInFrame(pen, width, height, 16, () => {
      pen.drawImage(backdrop(width, height, weather, darkness), 0, 0)
      for (const [glyph, hue, x, y, size] of signs) {
        const [light] = tones[hue]
        pen.fillStyle = radialGradient(pen, x, y, size * 0.9, withOpacities(light, 0.65, 0))
        pen.fillRect(0, 0, width, height)
        drawGlyph(pen, glyph, size, { x, y, hue })
        drawSparkle(pen, x - size * 0.4, y - size * 0.36, size / 9)
        drawSparkle(pen, x + size * 0.42, y + size * 0.2, size / 12)
      }
    })
  })
}

/** A large button with its text painted on it. */
export function buttonFace(text: string, hue: Hue) {
  const [width, height] = [218, 66]
  const [, middle, dark] = tones[hue]
  return picture(width, height, pen => {
    const shape = insetRect(pen, 3, 30)
    fillShape(pen, shape, verticalGradient(pen, 0, height, [middle, dark]))
    fillShape(
      pen,
      roundRect(9, 7, width - 18, height / 2 - 6, 22),
      verticalGradient(pen, 4, height / 2, withOpacities('#ffffff', 0.4, 0)),
    )
    drawFrame(pen, width, height, 31)
    write(pen, text, 34, { rim: 2.5 })
  })
}

/** The icon of a gift pack in a glow of its colour. */
export function pack(glyph: string, hue: Hue) {
  const [light, middle] = tones[hue]
  return picture(170, 170, pen => {
    pen.fillStyle = radialGradient(pen, 85, 85, 85, [
      withOpacity(light, 0.7),
      withOpacity(middle, 0.25),
      withOpacity(middle, 0),
    ])
    pen.fillRect(0, 0, 170, 170)
    drawGlyph(pen, glyph, 124, { hue })
    drawSparkle(pen, 36, 40, 12)
    drawSparkle(pen, 138, 116, 9)
  })
}

/** The background of the lucky treasure: a landscape with a glow in its middle. */
export function treasureBoard(width: number, height: number) {
  return picture(width, height, pen => {
    paintInFrame(pen, width, height, 20, () => {
      pen.drawImage(backdrop(width, height, 'dusk', 0.35), 0, 0)
      const [x, y] = [width / 2, height / 2]
      pen.fillStyle = radialGradient(pen, x, y, height * 0.5, [
        withOpacity('#ffe9a0', 0.55),
        withOpacity('#ffcf50', 0),
      ])
      pen.fillRect(0, 0, width, height)
    })
  })
}
