import { background, cellRow, image, imageSlot, label, list, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const { width, height } = PAGE_LAYOUT
const MIDDLE = width / 2

// The goals of a day, and below them the reward for reaching all of them.
export default panel(
  width,
  height,
  imageSlot('barBg_Copy0', MIDDLE, height - 28, { scaleX: 0.8 }),
  label('content1', MIDDLE, height - 28, styles.text, 'right'),
  label('timeLabel', MIDDLE + 12, height - 28, styles.heading),
  list('listView', 0, 124, width, 342),
  background('board/ui_innerBoard', 0, 0, width, 116),
  label('timeTips', 16, 94, styles.heading),
  label('tipsLabel', 170, 94, styles.note),
  cellRow('cell', 5, 194, 42, 72, { scale: 0.84 }),
  textButton('getBtn__1', 622, 58, { width: 122, kind: 'main', captionName: 'btnLabel' }),
  image('hasGetFlag', 'flag/ui_acceptedFlag', 622, 58),
)
