import { panel } from './kit/notation'
import { pageLayer, sideTabList } from './kit/sidePage'

export default panel(960, 640, sideTabList, pageLayer)
