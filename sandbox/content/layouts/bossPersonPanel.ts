import { BOSS_FOOTER_HEIGHT, bossHelp, purchasesLeft } from './kit/bossPage'
import { list, panel } from './kit/notation'
import { TAB_AREA } from './kit/parts'

const { x, y, width, height } = TAB_AREA
/** The client adds this gap before the first cell of a list, so the list is placed this much further to the left. */
const GAP = 5

export default panel(
  960,
  640,
  bossHelp,
  purchasesLeft,
  list('listView', x - GAP, y + BOSS_FOOTER_HEIGHT, width + GAP, height - BOSS_FOOTER_HEIGHT, 'horizontal'),
)
