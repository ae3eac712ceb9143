import { box, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [135, 137]
const MIDDLE = WIDTH / 2
const small = { ...styles.note, fontSize: 20 }

export default panel(
  WIDTH,
  HEIGHT,
  box('', 'board/ui_board7', 3, 0, WIDTH - 6, HEIGHT),
  image('careerIcon', 'sceneIcon/PlayerHeadIcon2_1', MIDDLE, 82, { scale: 0.68 }),
  label('nameLabel', '', 14, 120, styles.heading),
  label('descLabel', '', MIDDLE, 42, { ...styles.text, fontSize: 20 }, 'centre', { room: 120 }),
  label('combatLabel', '', MIDDLE, 17, small, 'centre', { room: 120 }),
)
