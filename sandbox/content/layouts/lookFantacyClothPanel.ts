import { box, group, panel } from './kit/notation'
import { friendCorner } from './kit/sidePage'

// Two rows of three cards. Players swipe over them to turn the page.
export default panel(
  960,
  640,
  group('scrollView', 12, 24, 186, 530),
  group('ScrollViewBorad', 208, 40, 672, 515),
  box('itemView', 'board/ui_alphaBoard', 208, 40, 672, 515),
  friendCorner,
)
