import { tiles } from './kit/notation'
import { PAGE, sidePage } from './kit/sidePage'

/** The client adds this gap before the first cell of a list, so the list is placed this much further to the left. */
const GAP = 10

export default sidePage(
  'titileBg',
  tiles('scrollView__1', PAGE.x - GAP, PAGE.y, PAGE.width + GAP, PAGE.height),
)
