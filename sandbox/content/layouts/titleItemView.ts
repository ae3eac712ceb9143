import { background, box, group, label, panel, picture } from './kit/notation'
import { line } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [316, 366]
const MIDDLE = WIDTH / 2

// A title as others see it, its combat power and its properties.
export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 0, 0, WIDTH, HEIGHT),
  box('selectBorad', 'board/ui_board8', 0, 0, WIDTH, HEIGHT),
  group('titleLayer', MIDDLE, 308, 1, 1),
  picture('flag/ui_strengthFlag', MIDDLE - 50, 242),
  label('fightLabel', MIDDLE - 14, 242, styles.heading),
  line(MIDDLE, 216, 270),
  [1, 2, 3, 4, 5].map((row, i) => [
    label(`nameLabel${row}`, 40, 188 - i * 36, styles.note),
    label(`numLabel${row}`, WIDTH - 40, 188 - i * 36, styles.text, 'right'),
  ]),
)
