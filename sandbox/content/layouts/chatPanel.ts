import { chatInput, recordingIndicator } from './kit/chatInput'
import { box, button, checkBox, image, panel, scroll, text } from './kit/notation'
import { innerBoard } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [480, 640]
/** The tabs are on the left of the window. */
const TAB_WIDTH = 56
const CHANNELS = ['世界', '家族', '系统']

// The client puts the panel at the right edge of the screen, which it fills from top to bottom.
export default panel(
  WIDTH,
  HEIGHT,
  CHANNELS.map((name, i) => [
    // Mirrored, because the picture is drawn for tabs on the right of a window.
    image(`channelBtn${i + 1}`, 'btn/ui_tabBtn2_1', TAB_WIDTH / 2 + 3, 520 - 102 * i, { scaleX: -1 }),
    text(name, TAB_WIDTH / 2 + 2, 520 - 102 * i, styles.text, 'centre'),
  ]),
  box('ImageView_735160', 'board/ui_plainBoard', TAB_WIDTH, 0, WIDTH - TAB_WIDTH, HEIGHT),
  checkBox('checkBox', TAB_WIDTH + 38, 604),
  button('closeBtn', 'btn/ui_closeBtn2', WIDTH - 32, 606),
  innerBoard(TAB_WIDTH + 8, 84, WIDTH - TAB_WIDTH - 16, 490),
  scroll('chatView', TAB_WIDTH + 12, 88, 400, 482),
  chatInput(TAB_WIDTH + 8, 8, WIDTH - TAB_WIDTH - 16),
  recordingIndicator(WIDTH / 2, 320),
)
