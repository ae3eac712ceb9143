import { drawGlyph } from '../glyphs'
import type { Hue } from '../palette'
import { ground, type Weather } from './backgrounds'

/** A place of the world with a sign over it. */
export function emblem(width: number, height: number, weather: Weather, glyph: string, hue: Hue) {
  const canvas = ground(width, height, weather, 0.25)
  drawGlyph(canvas.getContext('2d'), glyph, width / 2, height * 0.56, height * 0.5, { hue })
  return canvas
}
