import { background, group, image, imageSlot, label, panel } from './kit/notation'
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
  [1, 2, 3].map(i => image(`cell${i}`, 'cell/ui_cell1', MIDDLE + (i - 2) * 68, 118, { scale: 0.8 })),
  textButton('OKBtn', MIDDLE, 44, { width: 160, kind: 'main', captionName: 'btnLabel' }),
  label('stateLabel', MIDDLE, 44, styles.text, 'centre'),
  image('getImg', 'flag/ui_acceptedFlag', MIDDLE, 48),
)
