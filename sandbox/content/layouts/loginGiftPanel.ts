import { group, imageSlot, label, panel } from './kit/notation'
import { moneyCorner } from './kit/sidePage'
import { styles } from './kit/styles'

export default panel(
  960,
  640,
  moneyCorner,
  imageSlot('barBg', 456, 524),
  label('content1', 456, 524, styles.text, 'right'),
  label('timeLabel', 468, 524, styles.heading),
  group('itemLayer', 24, 24, 864, 464),
)
