import { button, panel } from './kit/notation'
import { moneyCorner, pageLayer, sideTabs } from './kit/sidePage'

export default panel(960, 640, sideTabs, pageLayer, moneyCorner, button('tipBtn', 'btn/ui_helpBtn', 190, 600))
