import { dayBoxes, lastDay } from './kit/dayBoxes'
import { background, group, image, imageSlot, label, text } from './kit/notation'
import { textButton } from './kit/parts'
import { PAGE, sidePage } from './kit/sidePage'
import { styles } from './kit/styles'

const { x, width } = lastDay
const MIDDLE = x + width / 2
const TOP = PAGE.y + PAGE.height

export default sidePage(
  'titileBg',
  text('活动剩余时间：', PAGE.x + 230, TOP - 16, styles.text, 'right'),
  label('timeLabel', PAGE.x + 240, TOP - 16, styles.heading),
  dayBoxes(188, 'btnLabel'),
  background('board/ui_innerBoard', x, PAGE.y, width, PAGE.height),
  imageSlot('characterBg', MIDDLE, PAGE.y + 262, { scale: 0.96 }),
  group('characterView', MIDDLE - 82, PAGE.y + 166, 1, 1),
  label('titleLabel7', MIDDLE, TOP - 22, styles.heading, 'centre'),
  [7, 8, 9].map(i => image(`cell${i}`, 'cell/ui_cell1', MIDDLE + (i - 8) * 68, PAGE.y + 106, { scale: 0.8 })),
  textButton('getBtn7', MIDDLE, PAGE.y + 38, { width: 160, kind: 'main' }),
  label('btnLabel7', MIDDLE, PAGE.y + 38, styles.note, 'centre'),
  image('hasGotFlag7', 'flag/ui_acceptedFlag', MIDDLE, PAGE.y + 40),
)
