import { background, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [135, 137]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 3, 0, WIDTH - 6, HEIGHT),
  image('careerIcon', 'sceneIcon/PlayerHeadIcon2_1', MIDDLE, 82, { scale: 0.68 }),
  label('nameLabel', 14, 120, styles.heading),
  label('descLabel', MIDDLE, 42, styles.small, 'centre', { room: 120 }),
  label('combatLabel', MIDDLE, 17, styles.note, 'centre', { room: 120 }),
)
