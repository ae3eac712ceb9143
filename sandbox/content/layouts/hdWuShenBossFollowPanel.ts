import { FOLLOW_WIDTH, followBoard } from './kit/follow'
import { button, label, list, panel } from './kit/notation'
import { GAP } from './kit/parts'
import { styles } from './kit/styles'

const HEIGHT = 304
const FOOTER_HEIGHT = 44

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followBoard(HEIGHT),
  list('itemList', 0, FOOTER_HEIGHT, FOLLOW_WIDTH, HEIGHT - FOOTER_HEIGHT - 44),
  label('tipsLabel', GAP, FOOTER_HEIGHT / 2, styles.note, 'left', { room: FOLLOW_WIDTH - 2 * GAP }),
  button('tipsBtn', 'btn/ui_helpBtn', FOLLOW_WIDTH - 20, HEIGHT - 20, { scale: 0.7 }),
)
