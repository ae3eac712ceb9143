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
  // A dark ground for the state: its colours would be hard to read on a selected row, which is light.
  background('board/ui_board3', WIDTH - 156, 18, 148, HEIGHT - 36),
  label('stateLabel', WIDTH - 20, HEIGHT / 2, styles.text, 'right'),
)
