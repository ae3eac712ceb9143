import { background, cellRow, image, label, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const { width } = PAGE_LAYOUT
const HEIGHT = 86
const MIDDLE = HEIGHT / 2

export default panel(
  width,
  HEIGHT,
  background('board/ui_board7', 0, 0, width, HEIGHT),
  label('rankLabel', 76, MIDDLE + 12, styles.heading, 'centre'),
  label('wordLabel', 76, MIDDLE - 18, styles.note, 'centre'),
  cellRow('cell', 5, 340, MIDDLE, 76, { scale: 0.86 }),
  textButton('getBtn', 616, MIDDLE, { width: 122, kind: 'main' }),
  label('tipLabel', 616, MIDDLE, styles.text, 'centre'),
  image('hasFlag', 'flag/ui_acceptedFlag', 616, MIDDLE, { scale: 0.9 }),
)
