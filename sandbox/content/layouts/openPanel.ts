import { label, panel } from './kit/notation'
import { pageLayer, sideTabList } from './kit/sidePage'
import { styles } from './kit/styles'

export default panel(
  960,
  640,
  sideTabList,
  pageLayer,
  label('tipsLabel', 836, 600, { ...styles.note, fontSize: 18 }, 'right'),
)
