import { label, panel, paragraph, tiles } from './kit/notation'
import { textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const MIDDLE = PAGE_LAYOUT.width / 2

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  label('Label_1184606', MIDDLE, 508, styles.text, 'centre'),
  tiles('scrollView__1', 0, 0, PAGE_LAYOUT.width, 484),
  paragraph('tipsLabel', MIDDLE - 230, 250, 460, 70, styles.text, 'centre'),
  textButton('jumpbtn', MIDDLE, 190, { width: 190, kind: 'main', captionName: 'btnLabel' }),
)
