import { image, label, panel } from './kit/notation'
import { innerBoard, MARGIN, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [480, 350]
const MIDDLE = WIDTH / 2
const cellX = (i: number) => MIDDLE + (i - 2.5) * 98

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '在线奖励'),
  innerBoard(MARGIN, 104, WIDTH - 2 * MARGIN, 170),
  // The name of the first reward
  label('nameLabel', cellX(1), 242, styles.heading, 'centre'),
  [1, 2, 3, 4].map(i => image(`cell${i}`, 'cell/ui_cell1', cellX(i), 170)),
  textButton('getBtn', MIDDLE, 58, { width: 200, kind: 'main', captionName: 'btnLabel' }),
)
