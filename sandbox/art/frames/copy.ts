import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { drawMedal } from '../interface/icons'
import { drawPennant, drawSeal } from '../interface/words'

export default (book: FrameBook) => {
  drawSeal(book, 'flag/ui_killedFlag.png', '已击杀', 'cinnabar', 30)
  drawPennant(book, 'flag/ui_tuiJianFlag.png', '推荐', 'jade')
  book.draw('btn/ui_helpBtn.png', 52, 52, pen => {
    drawMedal(pen, 'jade')
    drawGlyph(pen, 'help', 30)
  })
}
