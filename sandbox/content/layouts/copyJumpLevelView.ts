import { background, label, panel, text } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [500, 76]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board6', 0, 0, WIDTH, HEIGHT, { opacity: 230 }),
  label('timeLabel', 46, HEIGHT / 2, styles.title, 'centre'),
  text('秒内通关，直达', 84, HEIGHT / 2, styles.text),
  label('levelLabel', 262, HEIGHT / 2, styles.heading),
)
