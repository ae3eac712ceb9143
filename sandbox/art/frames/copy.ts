import type { FrameBook } from '../interface/FrameBook'
import { seal } from '../interface/words'

export default (book: FrameBook) => {
  seal(book, 'flag/ui_killedFlag.png', '已击杀', 'cinnabar', 22)
}
