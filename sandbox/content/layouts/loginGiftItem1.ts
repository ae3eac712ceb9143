import { background, image, label, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [206, 222]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_innerBoard', 0, 0, WIDTH, HEIGHT),
  label('daysLabel', MIDDLE, 196, styles.heading, 'centre'),
  image('cell', 'cell/ui_cell1', MIDDLE, 130),
  textButton('OKBtn', MIDDLE, 44, { width: 140, kind: 'main', captionName: 'btnLabel' }),
  label('stateLabel', MIDDLE, 44, styles.text, 'centre'),
  image('getImg', 'flag/ui_acceptedFlag', MIDDLE, 48),
)
