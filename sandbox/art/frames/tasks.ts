import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'

export default (book: FrameBook) => {
  book.draw('icon/ui_expIcon.png', 34, 34, pen => drawGlyph(pen, 'upgrade', 30, { hue: 'jade' }))
}
