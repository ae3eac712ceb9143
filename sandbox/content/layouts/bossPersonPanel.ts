import { BOSS_FOOTER_HEIGHT, moneyAndHelp, purchasesLeft } from './kit/bossPage'
import { list, panel } from './kit/notation'
import { TAB_AREA } from './kit/parts'

const { x, y, width, height } = TAB_AREA
/** The client adds this gap before the first cell of a list, so the list is placed this much further to the left. */
const FIRST_CELL_GAP = 5

export default panel(
  960,
  640,
  moneyAndHelp,
  purchasesLeft,
  list(
    'listView',
    x - FIRST_CELL_GAP,
    y + BOSS_FOOTER_HEIGHT,
    width + FIRST_CELL_GAP,
    height - BOSS_FOOTER_HEIGHT,
    'horizontal',
  ),
)
