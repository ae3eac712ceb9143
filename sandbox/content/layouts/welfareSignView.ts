import { dayBoxes, lastDay } from './kit/dayBoxes'
import { background, image, label, paragraph } from './kit/notation'
import { textButton } from './kit/parts'
import { PAGE, sidePage } from './kit/sidePage'
import { styles } from './kit/styles'

const { x, width } = lastDay
const MIDDLE = x + width / 2

export default sidePage(
  'titileBg',
  dayBoxes(206, 'tipsLabel'),
  background('board/ui_innerBoard', x, PAGE.y, width, PAGE.height),
  label('titleLabel7', MIDDLE, PAGE.y + 392, styles.heading, 'centre'),
  image('cell7', 'cell/ui_cell1', MIDDLE, PAGE.y + 306),
  image('cell8', 'cell/ui_cell1', MIDDLE - 50, PAGE.y + 206),
  image('cell9', 'cell/ui_cell1', MIDDLE + 50, PAGE.y + 206),
  textButton('getBtn7', MIDDLE, PAGE.y + 76, { width: 170, kind: 'main' }),
  paragraph('tipsLabel7', x + 14, PAGE.y + 40, width - 28, 90, styles.note, 'centre'),
  image('hasGotFlag7', 'flag/ui_acceptedFlag', MIDDLE, PAGE.y + 84),
)
