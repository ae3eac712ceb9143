import { background, image, panel, text } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [692, 100]
const MIDDLE = HEIGHT / 2
const operator = (sign: string, x: number) => text(sign, x, MIDDLE, styles.title, 'centre')

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 0, 2, WIDTH, HEIGHT - 4),
  image('cell1', 'cell/ui_cell1', 66, MIDDLE),
  operator('+', 132),
  image('cell2', 'cell/ui_cell1', 198, MIDDLE),
  operator('=', 274),
  image('cell3', 'cell/ui_cell1', 350, MIDDLE),
  textButton('getBtn', 580, MIDDLE, { width: 160, kind: 'main', captionName: 'btnTitle' }),
)
