import { box, label, list, panel, paragraph } from './kit/notation'
import { styles } from './kit/styles'

const WIDTH = 472

// The list extends below the view.
export default panel(
  WIDTH,
  330,
  paragraph('dialogLabel', 0, 212, WIDTH, 110, styles.text),
  list('itemLayer', 0, -54, WIDTH, 258),
  label('timeLabel', WIDTH / 2, -30, styles.note, 'centre'),
  box('maskBtn', 'board/ui_alphaBoard', 0, 0, 60, 60),
)
