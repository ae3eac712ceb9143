import { background, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [720, 97]

// The client moves the time to the end of the title.
export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_board7', 0, 0, WIDTH, HEIGHT),
  label('titleLabel', 24, 68, styles.heading),
  label('timeLabel', 0, 68, styles.note),
  label('contentLabel', 24, 30, styles.text),
  image('cellBg', 'cell/ui_cell1', WIDTH - 56, HEIGHT / 2),
  image('acceptFlag', 'flag/ui_acceptedFlag', WIDTH - 160, 62, { scale: 0.75 }),
  image('unreadIcon', 'icon/ui_numTipIcon', 11, 87),
)
