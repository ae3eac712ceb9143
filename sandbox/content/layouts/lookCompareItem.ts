import { background, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

// A value of the other player, and how far the player's own value is above or below it.
export default panel(
  310,
  66,
  background('board/ui_board7', 0, 2, 310, 62),
  image('imgIcon', 'icon/ui_foldIcon', 24, 33),
  label('name', 40, 33, styles.text),
  label('num1', 188, 33, styles.text, 'right', { room: 102 }),
  label('num2', 296, 33, styles.text, 'right', { room: 104 }),
)
