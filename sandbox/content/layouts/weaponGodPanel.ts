import { group, panel } from './kit/notation'
import { TAB_AREA } from './kit/parts'
import { moneyCorner } from './kit/sidePage'

const { x, y, width, height } = TAB_AREA

/** The cards begin to the right of their own origins. */
const CARD_LEFT = 10

export default panel(960, 640, moneyCorner, group('weaponLayer', x - CARD_LEFT, y, width, height))
