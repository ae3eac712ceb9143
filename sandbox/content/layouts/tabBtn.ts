import { box, image, imageSlot, label, panel, within } from './kit/notation'
import { styles } from './kit/styles'

// The client expects the blank at the start of the name " bg".
export default panel(
  186,
  70,
  box(' bg', 'board/ui_board7', 0, 0, 186, 70),
  imageSlot('iconImage', 36, 35),
  label('titleLabel', 68, 35, styles.text),
  within(
    image('barTip', 'bar/ui_bar18', 120, 12),
    label('levelLabel', 46, 12, { ...styles.note, fontSize: 18 }, 'centre'),
  ),
)
