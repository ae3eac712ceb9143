import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { drawPennant } from '../interface/words'

export default (book: FrameBook) => {
  book.draw('icon/ui_luckyToken.png', 34, 34, pen => drawGlyph(pen, 'shamrock', 30, { hue: 'jade' }))
  drawPennant(book, 'flag/ui_onlyFlag.png', '豪礼', 'violet')
}
