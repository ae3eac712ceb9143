import { group, panel } from './kit/notation'
import { friendCorner, moneyCorner, sideTabs } from './kit/sidePage'

// Its pages are measured from the window's corner.
export default panel(960, 640, sideTabs, group('panelLayer', 0, 0, 960, 640), moneyCorner, friendCorner)
