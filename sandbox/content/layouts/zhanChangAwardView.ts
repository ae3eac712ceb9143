import { box, button, label, list, panel } from './kit/notation'
import { innerBoard, line } from './kit/parts'
import { styles } from './kit/styles'

/** Low enough that its close button keeps clear of that of the large window behind it. */
const HEIGHT = 500

export default panel(
  760,
  HEIGHT,
  box('board', 'board/ui_panelBoard', 0, 0, 760, HEIGHT),
  label('tittleLabel', 380, HEIGHT - 32, styles.title, 'centre'),
  line(380, HEIGHT - 64, 712),
  innerBoard(24, 100, 712, HEIGHT - 176),
  list('listView', 32, 108, 696, HEIGHT - 192),
  label('tipsLabel', 380, 60, styles.note, 'centre'),
  box('okBtn', 'btn/ui_btn1_2', 290, 32, 180, 55),
  label('btnLabel', 380, 60, styles.heading, 'centre'),
  button('closeBtn', 'btn/ui_closeBtn2', 740, HEIGHT - 20),
)
