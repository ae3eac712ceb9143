import { drawGlyph } from '../glyphs'
import type { Hue } from '../palette'
import { backdrop, type Weather } from './backgrounds'

/** A landscape with an icon in front of it. */
export function emblem(width: number, height: number, weather: Weather, glyph: string, hue: Hue) {
  const canvas = backdrop(width, height, weather, 0.25)
  drawGlyph(canvas.getContext('2d'), glyph, height * 0.5, { y: height * 0.56, hue })
  return canvas
}
