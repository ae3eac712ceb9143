import { drawGlyph } from '../glyphs'
import type { FrameBook } from '../interface/FrameBook'
import { medal } from '../interface/icons'
import { seal } from '../interface/words'

export default (book: FrameBook) => {
  seal(book, 'flag/ui_notGetFlag.png', '未获得', 'ash', 24)
  book.draw('btn/ui_renameBtn.png', 44, 44, pen => {
    medal(pen, 44, 'jade')
    drawGlyph(pen, 'quill-ink', 22, 22, 26)
  })
  book.draw('btn/ui_addFriendBtn.png', 52, 52, pen => {
    medal(pen, 52, 'jade')
    drawGlyph(pen, 'shaking-hands', 26, 26, 34)
  })
}
