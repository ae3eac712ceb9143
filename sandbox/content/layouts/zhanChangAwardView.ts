import { box, button, label, list, panel } from './kit/notation'
import { innerBoard, line } from './kit/parts'
import { styles } from './kit/styles'

export default panel(
  760,
  560,
  box('board', 'board/ui_panelBoard', 0, 0, 760, 560),
  label('tittleLabel', 380, 528, styles.title, 'centre'),
  line(380, 496, 712),
  innerBoard(24, 100, 712, 384),
  list('listView', 32, 108, 696, 368),
  label('tipsLabel', 380, 60, styles.note, 'centre'),
  box('okBtn', 'btn/ui_btn1_2', 290, 32, 180, 55),
  label('btnLabel', 380, 60, styles.heading, 'centre'),
  button('closeBtn', 'btn/ui_closeBtn2', 740, 540),
)
