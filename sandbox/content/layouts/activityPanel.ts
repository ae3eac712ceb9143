import { image, panel, paragraph, text, tiles } from './kit/notation'
import { GAP, innerBoard, TAB_AREA, textButton } from './kit/parts'
import { styles } from './kit/styles'

const { x: LEFT, y: BOTTOM, width, height } = TAB_AREA
const LIST_WIDTH = 480
const DETAILS_AREA = { x: LEFT + LIST_WIDTH + GAP, width: width - LIST_WIDTH - GAP }
const CELL_SPACING = 88
/** The client adds this gap before the first cell of a list, so the list is placed this much further to the left. */
const FIRST_CELL_GAP = 7
const DETAILS_MIDDLE = DETAILS_AREA.x + DETAILS_AREA.width / 2

export default panel(
  960,
  640,
  tiles('listView__1', LEFT - FIRST_CELL_GAP, BOTTOM, LIST_WIDTH + FIRST_CELL_GAP, height),
  innerBoard(DETAILS_AREA.x, BOTTOM, DETAILS_AREA.width, height),
  text('活动说明', DETAILS_AREA.x + GAP, BOTTOM + height - 26, styles.heading),
  paragraph(
    'contentLabel',
    DETAILS_AREA.x + GAP,
    BOTTOM + 310,
    DETAILS_AREA.width - 2 * GAP,
    164,
    styles.text,
  ),
  text('活动奖励', DETAILS_AREA.x + GAP, BOTTOM + 290, styles.heading),
  [1, 2, 3, 4, 5, 6, 7, 8].map(i => {
    const column = (i - 1) % 4
    const row = i > 4 ? 1 : 0
    const x = DETAILS_MIDDLE + (column - 1.5) * CELL_SPACING
    return image(`cellLayer${i}`, 'cell/ui_cell1', x, BOTTOM + 226 - row * CELL_SPACING)
  }),
  textButton('sendBtn_Copy0', DETAILS_MIDDLE, BOTTOM + 46, { caption: '立即前往', width: 200, kind: 'main' }),
)
