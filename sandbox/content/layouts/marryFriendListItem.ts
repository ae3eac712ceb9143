import { background, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [268, 66]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 0, 0, WIDTH, HEIGHT),
  label('Label_756638', WIDTH / 2, HEIGHT / 2, styles.text, 'centre', { room: 240 }),
)
