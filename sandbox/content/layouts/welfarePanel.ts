import { panel } from './kit/notation'
import { moneyCorner, sideTabs } from './kit/sidePage'

export default panel(960, 640, moneyCorner, sideTabs)
