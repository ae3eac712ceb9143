import { group, panel } from './kit/notation'
import { friendCorner, moneyCorner, sideTabs } from './kit/sidePage'

// The pages in `panelLayer` are as large as the window.
export default panel(960, 640, sideTabs, group('panelLayer', 0, 0, 960, 640), moneyCorner, friendCorner)
