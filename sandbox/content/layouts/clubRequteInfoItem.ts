import { background, label, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [656, 68]
const MIDDLE = HEIGHT / 2

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 0, 0, WIDTH, HEIGHT),
  label('playerName', 16, MIDDLE, styles.text, 'left', { room: 150 }),
  label('vipLevel', 174, MIDDLE, styles.note),
  label('playerLevel', 248, MIDDLE, styles.text, 'centre'),
  label('playerFight', 354, MIDDLE, styles.text, 'centre', { room: 110 }),
  textButton('jujueBtn__1', 472, MIDDLE, { width: 104 }),
  textButton('outBtn__1', 586, MIDDLE, { width: 104, kind: 'main' }),
)
