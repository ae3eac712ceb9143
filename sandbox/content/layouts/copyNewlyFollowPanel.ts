import { FOLLOW_WIDTH } from './kit/follow'
import { box, group, imageSlot, label, panel, text } from './kit/notation'
import { GAP } from './kit/parts'
import { styles } from './kit/styles'

const HEIGHT = 70
/** Where the remaining time starts. It must end before the pointing hand that the client shows on the right. */
const TIME_X = 112
const PRIZE = { x: 66, y: -64 }

// The objective of the wave, and below it the companion that the player wins. The transparent box takes touches while
// there is a plant to gather.
export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  box('board', 'board/ui_innerBoard', 0, 0, FOLLOW_WIDTH, HEIGHT, { opacity: 215 }),
  label('infoLabel2_Copy0', GAP, 50, styles.small, 'left', { room: 238 }),
  text('剩余时间：', GAP, 20, styles.note),
  label('infoLabel1_Copy0', TIME_X, 20, styles.small),
  imageSlot('characterBg', PRIZE.x, PRIZE.y),
  group('characterLayer', PRIZE.x, PRIZE.y + 6, 0, 0),
  imageSlot('characterBg_2', PRIZE.x, PRIZE.y - 44),
  box('ImageView_974199__3', 'board/ui_alphaBoard', 0, 0, FOLLOW_WIDTH, HEIGHT),
)
