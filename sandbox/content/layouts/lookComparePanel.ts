import { background, box, group, imageSlot, label, list, panel, picture } from './kit/notation'
import { styles } from './kit/styles'

const [LEFT_PLAYER_X, RIGHT_PLAYER_X] = [159, 753]
const HALF_PLAYER_WIDTH = 135

/** One of the two players, with his combat power above him. */
const playerView = (place: number, x: number, pictureName: string) => [
  group(pictureName, x - HALF_PLAYER_WIDTH, 24, 2 * HALF_PLAYER_WIDTH, 434),
  group(`playerView${place}`, x - 40, 130, 1, 1),
  background('board/ui_board3', x - HALF_PLAYER_WIDTH + 8, 404, 2 * HALF_PLAYER_WIDTH - 16, 46),
  picture('flag/ui_strengthFlag', x - 70, 427),
  label(`combatNum${place}`, x - 30, 427, styles.heading),
]

export default panel(
  960,
  640,
  imageSlot('imgTitle', 456, 506),
  label('name1', LEFT_PLAYER_X - HALF_PLAYER_WIDTH + 14, 506, styles.heading, 'left', { room: 270 }),
  label('name2', RIGHT_PLAYER_X + HALF_PLAYER_WIDTH - 14, 506, styles.heading, 'right', { room: 270 }),
  box('addFriendBtn', 'board/ui_alphaBoard', 596, 568, 230, 66),
  picture('btn/ui_addFriendBtn', 790, 600),
  label('tipLabel', 752, 600, styles.text, 'right'),
  playerView(1, LEFT_PLAYER_X, 'leftBackGround'),
  playerView(2, RIGHT_PLAYER_X, 'rightBackGround'),
  list('scrollowView', 301, 24, 310, 434),
)
