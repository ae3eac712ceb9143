import { group, panel } from './kit/notation'
import { TAB_AREA } from './kit/parts'
import { moneyCorner } from './kit/sidePage'

const { x, y, width, height } = TAB_AREA

export default panel(960, 640, moneyCorner, group('weaponLayer', x, y, width, height))
