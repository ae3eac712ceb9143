import { label, panel, tiles } from './kit/notation'
import { windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [622, 630]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT),
  tiles('itemLayer__1', 20, 54, 574, 508),
  label('tipsLabel', WIDTH / 2, 32, styles.note, 'centre'),
)
