import { tiles } from './kit/notation'
import { PAGE, sidePage } from './kit/sidePage'

export default sidePage('titileBg', tiles('scrollView__1', PAGE.x, PAGE.y + 8, PAGE.width, 401, 'horizontal'))
