import { box, group, label, panel } from './kit/notation'
import { styles } from './kit/styles'

export default panel(
  400,
  98,
  box('', 'board/ui_board7', 0, 2, 400, 94),
  group('cell', 10, 8, 82, 82),
  label('nameLabel', '', 108, 49, styles.text),
  label('numLabel', '', 380, 49, styles.text, 'right'),
)
