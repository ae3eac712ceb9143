import { background, group, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [576, 96]
const MIDDLE = HEIGHT / 2

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 0, 0, WIDTH, HEIGHT),
  image('numIcon', 'flag/ui_rankNo1', 60, MIDDLE),
  label('numLabel', 60, MIDDLE, styles.heading, 'centre'),
  group('cellLayer', 128, 7, 440, 82),
)
