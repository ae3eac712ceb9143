import { group, label } from './kit/notation'
import { PAGE, PAGE_MIDDLE, sidePage } from './kit/sidePage'
import { styles } from './kit/styles'

export default sidePage(
  'titileBg',
  group('itemView', PAGE.x, PAGE.y + 36, PAGE.width, PAGE.height - 36),
  label('tipsLabel', PAGE_MIDDLE, PAGE.y + 14, styles.note, 'centre'),
)
