import { box, group, image, label, panel } from './kit/notation'
import { moneyCorner } from './kit/sidePage'
import { styles } from './kit/styles'

// The character on the left, the bag or the properties beside it. While another player is shown, a button that adds him
// as a friend replaces the money.
export default panel(
  960,
  640,
  moneyCorner,
  group('roleLayer', 24, 24, 420, 530),
  group('bagLayer', 456, 24, 432, 530),
  box('addFriendBtn', 'board/ui_alphaBoard', 596, 568, 230, 66),
  image('addIcon', 'btn/ui_addFriendBtn', 790, 600),
  label('tipLabel', 752, 600, styles.text, 'right'),
)
