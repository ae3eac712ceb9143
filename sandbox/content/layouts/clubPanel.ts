import { button, label, panel } from './kit/notation'
import { pageLayer, sideTabs } from './kit/sidePage'
import { styles } from './kit/styles'

export default panel(
  960,
  640,
  sideTabs,
  pageLayer,
  button('tipBtn', 'btn/ui_helpBtn', 190, 600),
  label('tipLabel', 226, 600, styles.note),
)
