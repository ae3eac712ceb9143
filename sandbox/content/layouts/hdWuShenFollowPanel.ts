import { FOLLOW_WIDTH, scoreBoard } from './kit/follow'
import { panel } from './kit/notation'
import { textButton } from './kit/parts'

const HEIGHT = 268

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  scoreBoard(HEIGHT),
  // Beside the board, so that players do not press it by mistake, and below the name of the player's target
  textButton('backBtn', FOLLOW_WIDTH + 66, HEIGHT - 58, { caption: '返 回', width: 110, kind: 'danger' }),
)
