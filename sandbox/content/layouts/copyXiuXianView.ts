import { box, group, image, imageSlot, label, panel, picture } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const MISSIONS_BOTTOM = 178
const ITEM = { spacing: 134, height: 148 }
const ROW_Y = [PAGE_LAYOUT.height - ITEM.height - 4, PAGE_LAYOUT.height - 2 * ITEM.height - 6]
const STAR_BOX_X = 16 + 4.5 * ITEM.spacing

// Nine missions in two rows, with the star box at the end of the second row.
export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  imageSlot('bg', PAGE_LAYOUT.width / 2, (PAGE_LAYOUT.height + MISSIONS_BOTTOM) / 2),
  box(
    'clickLayer',
    'board/ui_alphaBoard',
    0,
    MISSIONS_BOTTOM,
    PAGE_LAYOUT.width,
    PAGE_LAYOUT.height - MISSIONS_BOTTOM,
  ),
  Array.from({ length: 9 }, (_, i) =>
    group(`cell${i + 1}`, 16 + (i % 5) * ITEM.spacing, ROW_Y[Math.floor(i / 5)]!, 128, ITEM.height),
  ),
  image('boxIcon', 'icon/ui_boxIcon3', STAR_BOX_X, ROW_Y[1]! + 92),
  picture('bar/ui_bar18', STAR_BOX_X, ROW_Y[1]! + 20, { scale: 1.25 }),
  label('countLabel', STAR_BOX_X, ROW_Y[1]! + 20, styles.heading, 'centre'),
  group('pageViewLayer', PAGE_LAYOUT.width / 2, MISSIONS_BOTTOM + 18, 0, 0),
  innerBoard(0, 0, PAGE_LAYOUT.width, MISSIONS_BOTTOM - 12),
  label('titleLabel', 18, 138, styles.heading),
  label('limitLabel', 130, 138, styles.note),
  group('cellLayer', 18, 22, 364, 82),
  label('timeLabel', 420, 128, styles.text),
  label('resetLabel', 520, 128, styles.note),
  textButton('sweepBtn', 476, 58, { caption: '扫 荡', width: 130 }),
  textButton('fightBtn', 610, 58, { caption: '挑 战', width: 130, kind: 'main' }),
)
