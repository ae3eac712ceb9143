import { box, button, checkBox, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

// Without the box to tick, the client shrinks the board, moves both buttons down and a single one to the middle.
export default panel(
  452,
  352,
  box('bg1__3', 'board/ui_board6', 0, 0, 452, 352),
  image('bg2__3', 'bar/ui_bar5', 226, 290),
  label('titleLabel', '提示', 226, 318, styles.heading, 'centre'),
  box('btn1__1', 'btn/ui_btn1_2', 46, 92, 160, 55),
  box('btn2__1', 'btn/ui_btn1_1', 246, 92, 160, 55),
  label('btnLabel1', '确定', 126, 120, styles.heading, 'centre'),
  label('btnLabel2', '取消', 326, 120, styles.heading, 'centre'),
  checkBox('checkBox', 150, 48),
  button('closeBtn', 'btn/ui_closeBtn2', 436, 336),
)
