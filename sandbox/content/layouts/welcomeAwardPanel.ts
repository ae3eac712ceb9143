import { background, cellRow, imageSlot, label, panel } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [780, 460]
const CONTENT_MIDDLE_X = 520

// The woman who hands over the gift stands on the left, taller than the board.
export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_panelBoard', 120, 30, WIDTH - 120, 370),
  imageSlot('beautyImg', 160, 232, { scale: 0.78 }),
  label('desLabel1', CONTENT_MIDDLE_X, 342, styles.text, 'centre'),
  label('desLabel2', CONTENT_MIDDLE_X, 306, styles.text, 'centre'),
  innerBoard(300, 142, 440, 130),
  cellRow('cell', 3, CONTENT_MIDDLE_X, 207, 120),
  textButton('OKBtn', CONTENT_MIDDLE_X, 88, { width: 230, kind: 'main', captionName: 'btnLabel' }),
)
