import { drawGlyph } from '../glyphs'
import { star } from '../interface/shapes'
import { fade, glow, type Pen, picture, ramp, roundRect, trim, withPen, write } from '../paint'
import { type Hue, palette, tones } from '../palette'
import { ground, type Weather } from './backgrounds'

/** A thing at a place of a picture, and how large. */
type Sign = readonly [glyph: string, hue: Hue, x: number, y: number, size: number]

function frame(pen: Pen, width: number, height: number, radius: number) {
  const edge = roundRect(2, 2, width - 4, height - 4, radius)
  pen.strokeStyle = palette.inkDeep
  pen.lineWidth = 4
  pen.stroke(edge)
  pen.strokeStyle = trim(pen, width, height)
  pen.lineWidth = 2
  pen.stroke(edge)
}

function inFrame(pen: Pen, width: number, height: number, radius: number, paint: () => void) {
  withPen(pen, () => {
    pen.clip(roundRect(2, 2, width - 4, height - 4, radius))
    paint()
  })
  frame(pen, width, height, radius)
}

function sparkle(pen: Pen, x: number, y: number, size: number) {
  pen.fillStyle = '#ffffff'
  pen.fill(star(x, y, size, size * 0.2, 4))
}

/** Over a page of gifts: what it is about, in a landscape. */
export function banner(width: number, height: number, text: string, weather: Weather, glyph: string) {
  return picture(width, height, pen => {
    inFrame(pen, width, height, 14, () => {
      pen.drawImage(ground(width, height, weather, 0.05), 0, 0)
      pen.fillStyle = ramp(pen, 0, 0, width, 0, [fade('#0b1618', 0.75), fade('#0b1618', 0.1)])
      pen.fillRect(0, 0, width, height)
      const x = width - height
      pen.fillStyle = glow(pen, x, height / 2, height, [fade('#ffe9a0', 0.7), fade('#ffe9a0', 0)])
      pen.fillRect(0, 0, width, height)
      drawGlyph(pen, glyph, x, height / 2, height * 0.78)
      sparkle(pen, x - height * 0.42, height * 0.28, 9)
      sparkle(pen, x + height * 0.46, height * 0.66, 7)
    })
    const size = height * 0.5
    write(pen, text, 32 + (text.length * size) / 2, height / 2, size, { rim: 3 })
  })
}

/** A place of the world in a golden frame, with things that shine in it. */
export function poster(
  width: number,
  height: number,
  weather: Weather,
  darkness: number,
  signs: readonly Sign[] = [],
) {
  return picture(width, height, pen => {
    inFrame(pen, width, height, 16, () => {
      pen.drawImage(ground(width, height, weather, darkness), 0, 0)
      for (const [glyph, hue, x, y, size] of signs) {
        const [light] = tones[hue]
        pen.fillStyle = glow(pen, x, y, size * 0.9, [fade(light, 0.65), fade(light, 0)])
        pen.fillRect(0, 0, width, height)
        drawGlyph(pen, glyph, x, y, size, { hue })
        sparkle(pen, x - size * 0.4, y - size * 0.36, size / 9)
        sparkle(pen, x + size * 0.42, y + size * 0.2, size / 12)
      }
    })
  })
}

/** A large button with its words painted on it. */
export function buttonFace(text: string, hue: Hue) {
  const [width, height] = [218, 66]
  const [, middle, dark] = tones[hue]
  return picture(width, height, pen => {
    const shape = roundRect(3, 3, width - 6, height - 6, 30)
    pen.fillStyle = ramp(pen, 0, 0, 0, height, [middle, dark])
    pen.fill(shape)
    pen.fillStyle = ramp(pen, 0, 4, 0, height / 2, [fade('#ffffff', 0.4), fade('#ffffff', 0)])
    pen.fill(roundRect(9, 7, width - 18, height / 2 - 6, 22))
    frame(pen, width, height, 31)
    write(pen, text, width / 2, height / 2, 34, { rim: 2.5 })
  })
}

/** What a pack holds, in its own light. */
export function pack(glyph: string, hue: Hue) {
  const [light, middle] = tones[hue]
  return picture(170, 170, pen => {
    pen.fillStyle = glow(pen, 85, 85, 85, [fade(light, 0.7), fade(middle, 0.25), fade(middle, 0)])
    pen.fillRect(0, 0, 170, 170)
    drawGlyph(pen, glyph, 85, 85, 124, { hue })
    sparkle(pen, 36, 40, 12)
    sparkle(pen, 138, 116, 9)
  })
}

/** Ten places around a round table of jade, on which a light runs. */
export function treasureBoard(width: number, height: number) {
  return picture(width, height, pen => {
    inFrame(pen, width, height, 20, () => {
      pen.drawImage(ground(width, height, 'dusk', 0.35), 0, 0)
      const [x, y] = [width / 2, height / 2]
      pen.fillStyle = glow(pen, x, y, height * 0.5, [fade('#ffe9a0', 0.55), fade('#ffcf50', 0)])
      pen.fillRect(0, 0, width, height)
    })
  })
}
