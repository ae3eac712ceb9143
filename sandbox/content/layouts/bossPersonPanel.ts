import { BOSS_FOOTER_HEIGHT, bossHelp, purchasesLeft } from './kit/bossPage'
import { list, panel } from './kit/notation'
import { TAB_AREA } from './kit/parts'

const { x, y, width, height } = TAB_AREA
/** The list adds this gap before its first cell, so it starts that much further to the left. */
const GAP = 5

export default panel(
  960,
  640,
  bossHelp,
  purchasesLeft,
  list('listView', x - GAP, y + BOSS_FOOTER_HEIGHT, width + GAP, height - BOSS_FOOTER_HEIGHT, 'horizontal'),
)
