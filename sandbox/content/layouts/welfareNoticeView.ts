import { scroll } from './kit/notation'
import { innerBoard } from './kit/parts'
import { PAGE, sidePage } from './kit/sidePage'

export default sidePage(
  'titileBg',
  innerBoard(PAGE.x, PAGE.y, PAGE.width, PAGE.height),
  scroll('scrollView', PAGE.x, PAGE.y + 8, PAGE.width, PAGE.height - 16),
)
