import { background, cellRow, group, image, imageSlot, label, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [216, 450]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_innerBoard', 0, 0, WIDTH, HEIGHT),
  imageSlot('riderBg', MIDDLE, 284),
  label('daysLabel', MIDDLE, 424, styles.heading, 'centre'),
  group('riderLayer', 52, 234, 100, 100),
  cellRow('cell', 3, MIDDLE, 118, 68, { scale: 0.8 }),
  textButton('OKBtn', MIDDLE, 44, { width: 160, kind: 'main', captionName: 'btnLabel' }),
  label('stateLabel', MIDDLE, 44, styles.text, 'centre'),
  image('getImg', 'flag/ui_acceptedFlag', MIDDLE, 48),
)
