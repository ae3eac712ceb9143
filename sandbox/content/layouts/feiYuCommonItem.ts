import { background, bar, cellRow, image, label, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const { width } = PAGE_LAYOUT
const HEIGHT = 80
const MIDDLE = HEIGHT / 2

export default panel(
  width,
  HEIGHT,
  background('board/ui_board7', 0, 0, width, HEIGHT),
  image('typeIcon', 'icon/goal_level', 44, MIDDLE, { scale: 0.8 }),
  label('contentLabel', 84, 54, styles.text),
  background('bar/ui_barBg', 84, 12, 134, 20),
  bar('countBar', 'bar/ui_jadeBar', 151, 22, 122, 0),
  label('numLabel', 226, 22, styles.note, 'left', { room: 156 }),
  cellRow('cell', 2, 455, MIDDLE, 70, { scale: 0.84 }),
  textButton('getBtn__1', 622, MIDDLE, { width: 122, kind: 'main', captionName: 'btnLabel' }),
  image('hasGetFlag', 'flag/ui_acceptedFlag', 622, MIDDLE, { scale: 0.9 }),
)
