import { BOSS_FOOT, bossHelp } from './kit/bossPage'
import { group, panel, tiles } from './kit/notation'
import { TAB_AREA } from './kit/parts'

const { x, y, width } = TAB_AREA
/** The list begins with it. */
const GAP = 4

// Two rows of three, which go on to the right page by page.
export default panel(
  960,
  640,
  bossHelp,
  tiles('itemLayer__1', x - GAP, y + BOSS_FOOT, width + 2 * GAP, 485, 'horizontal'),
  group('pageView', x + width / 2 - 98, y + BOSS_FOOT / 2 - 14, 0, 0),
)
