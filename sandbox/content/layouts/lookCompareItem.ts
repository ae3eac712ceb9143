import { box, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

// What the other has, and how much more or less the own player does.
export default panel(
  310,
  66,
  box('', 'board/ui_board7', 0, 2, 310, 62),
  image('imgIcon', 'icon/ui_foldIcon', 24, 33),
  label('name', '', 46, 33, styles.heading),
  label('num1', '', 198, 33, styles.text, 'right'),
  label('num2', '', 298, 33, styles.text, 'right'),
)
