import { background, group, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [216, 300]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  imageSlot('bg', MIDDLE, HEIGHT / 2),
  group('characterLayer', MIDDLE, 92, 0, 0),
  background('bar/ui_bar17', MIDDLE - 85, 10, 170, 36),
  label('monsterName', MIDDLE, 28, styles.heading, 'centre', { room: 150 }),
)
