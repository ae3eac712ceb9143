import { imageSlot, label, panel } from './kit/notation'
import { textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const { width, height } = PAGE_LAYOUT
const MIDDLE = width / 2

export default panel(
  width,
  height,
  imageSlot('tittleBg', MIDDLE, height - 46),
  imageSlot('bg', MIDDLE, 260),
  label('content', 260, 50, styles.text, 'right'),
  label('timeLabel', 270, 50, styles.heading),
  textButton('buyBtn', 560, 50, { caption: '前往充值', width: 200, kind: 'main' }),
)
