import { BOSS_FOOT, bossHelp, purchasesLeft } from './kit/bossPage'
import { list, panel } from './kit/notation'
import { TAB_AREA } from './kit/parts'

const { x, y, width, height } = TAB_AREA

export default panel(
  960,
  640,
  bossHelp,
  purchasesLeft,
  list('listView', x, y + BOSS_FOOT, width, height - BOSS_FOOT, 'horizontal'),
)
