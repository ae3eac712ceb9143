import { background, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [472, 66]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 0, 0, WIDTH, HEIGHT),
  image('icon', 'icon/ui_npcFuncIcon', 34, HEIGHT / 2),
  label('titleLabel', 66, HEIGHT / 2, styles.text),
  label('styleLabel', 300, HEIGHT / 2, styles.note),
)
