import { tiles } from './kit/notation'
import { PAGE, sidePage } from './kit/sidePage'

/** The client adds this gap before the first cell of a list, so the list is placed this much further to the left. */
const FIRST_CELL_GAP = 10

export default sidePage(
  'titileBg',
  tiles('scrollView__1', PAGE.x - FIRST_CELL_GAP, PAGE.y, PAGE.width + FIRST_CELL_GAP, PAGE.height),
)
