import { box, button, image, label, panel, text, within } from './kit/notation'
import { innerBoard } from './kit/parts'
import { styles } from './kit/styles'

const SIZE = 536
const MIDDLE = SIZE / 2

export default panel(
  SIZE,
  SIZE,
  box('board', 'board/ui_panelBoard', 0, 100, SIZE, 340),
  text('恭喜获得', MIDDLE, 404, styles.title, 'centre'),
  innerBoard(20, 184, SIZE - 40, 194),
  [0, 1, 2, 3, 4, 5, 6, 7, 8, 9].map(i =>
    image(`cell${i + 1}`, 'cell/ui_cell1', 76 + (i % 5) * 96, i < 5 ? 328 : 234),
  ),
  within(
    box('outBtn', 'btn/ui_btn1_2', MIDDLE - 90, 116, 180, 56),
    label('titleLabel', 90, 28, styles.heading, 'centre'),
  ),
  button('closeBtn', 'btn/ui_closeBtn2', SIZE - 20, 420),
)
