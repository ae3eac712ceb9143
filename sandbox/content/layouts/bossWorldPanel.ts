import { BOSS_FOOTER_HEIGHT, moneyAndHelp } from './kit/bossPage'
import { group, panel, tiles } from './kit/notation'
import { TAB_AREA } from './kit/parts'

const { x, y, width } = TAB_AREA
/** The client adds this gap before the first cell of a list, so the list is placed this much further to the left. */
const FIRST_CELL_GAP = 4

// Pages of six bosses in two rows, which scroll to the right.
export default panel(
  960,
  640,
  moneyAndHelp,
  tiles(
    'itemLayer__1',
    x - FIRST_CELL_GAP,
    y + BOSS_FOOTER_HEIGHT,
    width + 2 * FIRST_CELL_GAP,
    485,
    'horizontal',
  ),
  group('pageView', x + width / 2 - 98, y + BOSS_FOOTER_HEIGHT / 2 - 14, 0, 0),
)
