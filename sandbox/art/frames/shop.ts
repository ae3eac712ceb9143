import type { FrameBook } from '../interface/FrameBook'
import { seal } from '../interface/words'

export default (book: FrameBook) => {
  seal(book, 'flag/ui_sellOutFlag.png', '已售罄', 'ash')
}
