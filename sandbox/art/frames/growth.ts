import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { medal } from '../interface/icons'

/** The advance types, and what is drawn on the pills of each. */
const TYPES = [
  [3, 'horse-head'],
  [4, 'feathered-wing'],
  [5, 'magic-lamp'],
  [6, 'yin-yang'],
  [7, 'broadsword'],
  [8, 'footprint'],
  [9, 'panda'],
] as const

export default (book: FrameBook) => {
  for (const [type, glyph] of TYPES) {
    for (const [kind, hue] of [
      [1, 'violet'],
      [2, 'azure'],
    ] as const) {
      book.draw(`icon/ui_danIcon${type}${kind}.png`, 66, 66, pen => {
        medal(pen, 66, hue)
        drawGlyph(pen, glyph, 33, 33, 40)
      })
    }
  }
}
