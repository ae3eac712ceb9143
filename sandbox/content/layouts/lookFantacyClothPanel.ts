import { box, group, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

// Two rows of three cards; a finger that slides over them turns the page.
export default panel(
  960,
  640,
  group('scrollView', 12, 24, 186, 530),
  group('ScrollViewBorad', 208, 40, 672, 515),
  box('itemView', 'board/ui_alphaBoard', 208, 40, 672, 515),
  box('addFriendBtn', 'board/ui_alphaBoard', 596, 568, 230, 66),
  image('', 'btn/ui_addFriendBtn', 790, 600),
  label('tipLabel', '', 752, 600, styles.text, 'right'),
)
