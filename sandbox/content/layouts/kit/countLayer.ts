import { background, group, label, text, within } from './notation'
import { styles } from './styles'

const [WIDTH, HEIGHT] = [300, 43]
/** Half of the gap between the caption and the time. */
const HALF_GAP = 5

/** A countdown. The panel moves it to the middle of the screen. */
export const countLayer = within(
  group('timeLayer', 0, 0, WIDTH, HEIGHT),
  background('bar/ui_bar22', 0, 0, WIDTH, HEIGHT),
  text('剩余时间', WIDTH / 2 - HALF_GAP, HEIGHT / 2, styles.note, 'right'),
  label('timeLabel', WIDTH / 2 + HALF_GAP, HEIGHT / 2, styles.heading),
)
