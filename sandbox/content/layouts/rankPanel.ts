import { group, label, panel } from './kit/notation'
import { PAGE, sideTabList } from './kit/sidePage'
import { styles } from './kit/styles'

export default panel(
  960,
  640,
  sideTabList,
  group('panelLayer', PAGE.x, PAGE.y, PAGE.width, 500),
  label('tipLabel', '※排行榜信息在每个整点的50分自动刷新，向上滑动显示更多排名', 204, 540, styles.note),
)
