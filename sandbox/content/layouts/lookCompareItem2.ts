import { label, panel } from './kit/notation'
import { styles } from './kit/styles'

export default panel(
  310,
  40,
  label('name_Copy0', 40, 20, styles.note, 'left', { room: 46 }),
  label('num1_Copy0', 188, 20, styles.text, 'right', { room: 102 }),
  label('num2_Copy0', 296, 20, styles.text, 'right', { room: 104 }),
)
