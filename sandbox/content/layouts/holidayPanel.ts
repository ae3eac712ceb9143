import { panel } from './kit/notation'
import { sideTabs } from './kit/sidePage'

export default panel(960, 640, sideTabs)
