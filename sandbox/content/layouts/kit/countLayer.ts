import { box, group, label, within } from './notation'
import { styles } from './styles'

const [WIDTH, HEIGHT] = [300, 43]

/** A count-down that the panel puts into the middle of the screen. */
export const countLayer = within(
  group('timeLayer', 0, 0, WIDTH, HEIGHT),
  box('', 'bar/ui_bar22', 0, 0, WIDTH, HEIGHT),
  label('timeLabel', '', WIDTH / 2, HEIGHT / 2, styles.heading, 'centre'),
)
