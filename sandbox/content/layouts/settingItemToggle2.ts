import { background, box, image, label, panel } from './kit/notation'
import { line } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [631, 63]

export default panel(
  WIDTH,
  HEIGHT,
  box('clickImg', 'board/ui_alphaBoard', 0, 0, WIDTH, HEIGHT),
  label('nameLabel', 16, HEIGHT / 2, styles.text, 'left', { room: 490 }),
  background('board/ui_board11', 516, 14, 101, 36),
  image('slider', 'btn/ui_keyBtn_open', 589, HEIGHT / 2),
  line(WIDTH / 2, 2, WIDTH - 32),
)
