import { background, box, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [311, 66]

export default panel(
  WIDTH,
  HEIGHT,
  box('clickImg', 'board/ui_board7', 0, 0, WIDTH, HEIGHT),
  label('nameLabel', 20, HEIGHT / 2, styles.text),
  background('board/ui_board11', 191, 15, 101, 36),
  image('slider', 'btn/ui_keyBtn_open', 265, HEIGHT / 2),
)
