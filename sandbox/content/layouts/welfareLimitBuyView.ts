import { tiles } from './kit/notation'
import { PAGE, sidePage } from './kit/sidePage'

/** The list adds this gap before its first cell, so it starts that much further to the left. */
const GAP = 10

export default sidePage(
  'titileBg',
  tiles('scrollView__1', PAGE.x - GAP, PAGE.y, PAGE.width + GAP, PAGE.height),
)
