import { label, panel } from './kit/notation'
import { styles } from './kit/styles'

export default panel(
  310,
  40,
  label('name_Copy0', '', 46, 20, styles.note),
  label('num1_Copy0', '', 198, 20, styles.text, 'right'),
  label('num2_Copy0', '', 298, 20, styles.text, 'right'),
)
