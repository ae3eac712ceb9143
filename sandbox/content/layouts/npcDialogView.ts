import { box, label, list, panel, paragraph } from './kit/notation'
import { styles } from './kit/styles'

const WIDTH = 472

export default panel(
  WIDTH,
  330,
  paragraph('dialogLabel', 0, 212, WIDTH, 110, styles.text),
  // The list extends 54 points below the view, into free space of the window, so that more offers fit.
  list('itemLayer', 0, -54, WIDTH, 258),
  label('timeLabel', WIDTH / 2, -30, styles.note, 'centre'),
  box('maskBtn', 'board/ui_alphaBoard', 0, 0, 60, 60),
)
