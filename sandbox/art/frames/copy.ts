import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { medal } from '../interface/icons'
import { pennant, seal } from '../interface/words'

export default (book: FrameBook) => {
  seal(book, 'flag/ui_killedFlag.png', '已击杀', 'cinnabar', 30)
  pennant(book, 'flag/ui_tuiJianFlag.png', '推荐', 'jade')
  book.draw('btn/ui_helpBtn.png', 52, 52, pen => {
    medal(pen, 52, 'jade')
    drawGlyph(pen, 'help', 26, 26, 30)
  })
}
