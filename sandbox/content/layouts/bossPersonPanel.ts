import { BOSS_FOOT, bossHelp, purchasesLeft } from './kit/bossPage'
import { list, panel } from './kit/notation'
import { TAB_AREA } from './kit/parts'

const { x, y, width, height } = TAB_AREA
/** The list begins with it. */
const GAP = 5

export default panel(
  960,
  640,
  bossHelp,
  purchasesLeft,
  list('listView', x - GAP, y + BOSS_FOOT, width + GAP, height - BOSS_FOOT, 'horizontal'),
)
