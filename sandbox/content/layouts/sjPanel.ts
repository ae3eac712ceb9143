import { group, label, panel, tiles } from './kit/notation'
import { innerBoard, TAB_AREA, textButton } from './kit/parts'
import { styles } from './kit/styles'

const { x, y, height } = TAB_AREA
const LIST_WIDTH = 283
const LIST_MIDDLE = x + LIST_WIDTH / 2

export default panel(
  960,
  640,
  innerBoard(x, y, LIST_WIDTH, height),
  label('desLabel', x + 20, 528, styles.note),
  label('countLabel', x + LIST_WIDTH - 20, 528, styles.text, 'right'),
  tiles('itemListView__1', x + 6, 100, 271, 406),
  label('tipsLabel', LIST_MIDDLE, 310, styles.text, 'centre'),
  textButton('btn1', LIST_MIDDLE, 62, { width: 200 }),
  group('chatView', 316, y, 572, height),
  label('tipsLabel2', 602, 310, styles.text, 'centre'),
)
