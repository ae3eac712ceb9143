import { background, cellRow, imageSlot, label, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [560, 400]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board6', 0, 0, WIDTH, HEIGHT),
  imageSlot('tittleBg', MIDDLE, 340),
  label('tittleLabel', MIDDLE, 258, styles.heading, 'centre'),
  cellRow('cell', 4, 281, 170, 130),
  textButton('OKBtn', MIDDLE, 60, { width: 200, kind: 'main' }),
  label('btnLabel', MIDDLE, 60, styles.heading, 'centre'),
)
