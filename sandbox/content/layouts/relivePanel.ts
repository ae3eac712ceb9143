import { background, box, label, panel, text } from './kit/notation'
import { innerBoard, line, MARGIN } from './kit/parts'
import { styles } from './kit/styles'

const WIDTH = 520
const HEIGHT = 320

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_panelBoard', 0, 0, WIDTH, HEIGHT),
  text('胜败乃兵家常事', WIDTH / 2, HEIGHT - 34, styles.title, 'centre'),
  line(WIDTH / 2, HEIGHT - 64, WIDTH - 2 * MARGIN),
  innerBoard(MARGIN, 104, WIDTH - 2 * MARGIN, 140),
  label('timeLabel', WIDTH / 2, 206, { ...styles.title, fontSize: 56 }, 'centre'),
  text('秒后自动返回安全区复活', WIDTH / 2, 160, styles.note, 'centre'),
  text('打不过？点开带红点的图标，提升战力再来！', WIDTH / 2, 126, styles.note, 'centre'),
  box('btn1', 'btn/ui_btn1_2', 40, 28, 200, 56),
  label('btnLabel1', 140, 56, styles.heading, 'centre'),
  box('btn2', 'btn/ui_btn1_3', 280, 28, 200, 56),
  label('btnLabel2', 380, 56, styles.heading, 'centre'),
)
