import { group, label, panel, picture } from './kit/notation'
import { innerBoard } from './kit/parts'
import { styles } from './kit/styles'

export default panel(
  400,
  98,
  innerBoard(0, 2, 400, 94),
  group('cell', 10, 8, 82, 82, picture('cell/ui_cell1', 41, 41)),
  label('nameLabel', 108, 49, styles.text, 'left', { room: 170 }),
  label('numLabel', 380, 49, styles.text, 'right'),
)
