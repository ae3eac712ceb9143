import { background, box, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [475, 75]

export default panel(
  WIDTH,
  HEIGHT,
  box('bg', 'board/ui_board7', 0, 0, WIDTH, HEIGHT),
  imageSlot('imgIcon', 44, HEIGHT / 2, { scale: 0.78 }),
  label('nameLabel', 88, 52, styles.heading, 'left', { room: 220 }),
  label('timeLabel', 88, 23, styles.note),
  // The state of the activity is written on a dark ground, because a selected row is too light for its colours.
  background('board/ui_board3', WIDTH - 156, 18, 148, HEIGHT - 36),
  label('stateLabel', WIDTH - 82, HEIGHT / 2, styles.text, 'centre'),
)
