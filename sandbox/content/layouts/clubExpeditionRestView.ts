import { label, list, panel } from './kit/notation'
import { innerBoard, MARGIN, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [700, 604]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT),
  innerBoard(MARGIN, 58, WIDTH - 2 * MARGIN, 472),
  list('listView', MARGIN + 8, 66, WIDTH - 2 * MARGIN - 16, 456),
  label('numLabel', WIDTH / 2, 34, styles.note, 'centre'),
)
