import { box, button, label, list, panel } from './kit/notation'
import { innerBoard, line } from './kit/parts'
import { styles } from './kit/styles'

/** Narrow enough that its close button keeps clear of that of the large window behind it. */
const WIDTH = 720
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  560,
  box('board', 'board/ui_panelBoard', 0, 0, WIDTH, 560),
  label('tittleLabel', MIDDLE, 528, styles.title, 'centre'),
  line(MIDDLE, 496, WIDTH - 48),
  innerBoard(24, 100, WIDTH - 48, 384),
  list('listView', 32, 108, WIDTH - 64, 368),
  label('tipsLabel', MIDDLE, 60, styles.note, 'centre'),
  box('okBtn', 'btn/ui_btn1_2', MIDDLE - 90, 32, 180, 55),
  label('btnLabel', MIDDLE, 60, styles.heading, 'centre'),
  button('closeBtn', 'btn/ui_closeBtn2', WIDTH - 20, 540),
)
