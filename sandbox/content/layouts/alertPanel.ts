import { box, button, checkBox, label, panel } from './kit/notation'
import { innerBoard } from './kit/parts'
import { styles } from './kit/styles'

// The text has up to five lines, the first at y 248. If there is no check box, the client shortens the board at the
// bottom and moves the buttons up to y 80.
export default panel(
  452,
  342,
  box('bg1__3', 'board/ui_panelBoard', 0, -8, 452, 350),
  innerBoard(12, 120, 428, 170, 'bg2__3'),
  label('titleLabel', 226, 316, styles.heading, 'centre', { text: '提示' }),
  checkBox('checkBox', 162, 96),
  box('btn1__1', 'btn/ui_btn1_2', 46, 14, 160, 55),
  box('btn2__1', 'btn/ui_btn1_1', 246, 14, 160, 55),
  label('btnLabel1', 126, 42, styles.heading, 'centre', { text: '确定' }),
  label('btnLabel2', 326, 42, styles.heading, 'centre', { text: '取消' }),
  button('closeBtn', 'btn/ui_closeBtn2', 430, 320),
)
