import { background, label, panel } from './kit/notation'
import { TAB_AREA, textButton } from './kit/parts'
import { styles } from './kit/styles'

const { width } = TAB_AREA
const HEIGHT = 62
const MIDDLE = HEIGHT / 2

export default panel(
  width,
  HEIGHT,
  background('board/ui_innerBoard', 0, 0, width, HEIGHT),
  label('rankLabel', 44, MIDDLE, styles.heading, 'centre'),
  label('clubName', 172, MIDDLE, styles.text, 'centre', { room: 170 }),
  label('joyerName', 350, MIDDLE, styles.text, 'centre', { room: 160 }),
  label('strengthLabel', 504, MIDDLE, styles.text, 'centre', { room: 120 }),
  label('numLabel', 632, MIDDLE, styles.text, 'centre'),
  label('tipsLabel', 778, MIDDLE, styles.text, 'centre'),
  textButton('requteBtn__1', 778, MIDDLE, { width: 140, kind: 'main' }),
)
