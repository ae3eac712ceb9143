import { image, panel, text } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [540, 94]
const MIDDLE = HEIGHT / 2

/** An exchange: two kinds of souls for an item. */
export default panel(
  WIDTH,
  HEIGHT,
  innerBoard(0, 0, WIDTH, HEIGHT),
  [56, 150, 282].map((x, i) => image(`cell${i + 1}`, 'cell/ui_cell1', x, MIDDLE, { scale: 0.95 })),
  text('→', 216, MIDDLE, styles.title, 'centre'),
  textButton('duiHuanBtn', 440, MIDDLE, { width: 150, kind: 'main' }),
)
