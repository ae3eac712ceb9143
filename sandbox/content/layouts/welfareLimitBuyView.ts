import { tiles } from './kit/notation'
import { PAGE, sidePage } from './kit/sidePage'

export default sidePage('titileBg', tiles('scrollView__1', PAGE.x, PAGE.y, PAGE.width, PAGE.height))
