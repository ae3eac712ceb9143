import type { FrameBook } from '../interface/FrameBook'
import { pennant } from '../interface/words'

export default (book: FrameBook) => {
  pennant(book, 'flag/ui_onlyFlag.png', '绝版', 'violet')
}
