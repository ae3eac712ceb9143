import { button, group, label, panel } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const CARDS_WIDTH = 656

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  group('cellList', (PAGE_LAYOUT.width - CARDS_WIDTH) / 2, 222, CARDS_WIDTH, 304),

  innerBoard(0, 0, PAGE_LAYOUT.width, 212),
  group('cellLayer', 20, 114, 440, 82),
  button('tipBtn', 'icon/ui_boxIcon3', 588, 162, { scale: 0.9 }),
  label('tipLabel', 588, 112, styles.note, 'centre'),
  [1, 2, 3].map(i => label(`tipsLabel${i}`, 18, 118 - 30 * i, styles.note)),
  textButton('OKBtn__1', 588, 48, { width: 170, kind: 'main' }),
)
