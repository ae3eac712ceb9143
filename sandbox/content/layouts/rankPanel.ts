import { group, label, panel } from './kit/notation'
import { PAGE, sideTabList } from './kit/sidePage'
import { styles } from './kit/styles'

export default panel(
  960,
  640,
  sideTabList,
  group('panelLayer', PAGE.x, PAGE.y, PAGE.width, 500),
  label('tipLabel', 204, 540, styles.note),
)
