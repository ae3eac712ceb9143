import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { drawPennant, drawSeal } from '../interface/words'

/** What the VIP levels raise, by the number of the privilege. */
const PRIVILEGE_GLYPHS = [
  'two-coins',
  'scroll-unfurled',
  'laurels',
  'health-normal',
  'shield',
  'broadsword',
  'paw-print',
] as const

export default (book: FrameBook) => {
  drawSeal(book, 'flag/ui_sellOutFlag.png', '已售罄', 'ash')
  drawPennant(book, 'flag/ui_firstPayFlag.png', '首充', 'cinnabar')
  PRIVILEGE_GLYPHS.forEach((glyph, i) => {
    book.draw(`icon/ui_vipPlusIcon${i + 1}.png`, 64, 64, pen => {
      drawGlyph(pen, glyph, 54, { hue: 'gold' })
    })
  })
}
