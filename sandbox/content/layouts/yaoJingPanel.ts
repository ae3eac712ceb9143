import { box, image, imageSlot, label, panel } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [X, WIDTH, MIDDLE] = [718, 172, 804]

// Two rows of four cards. Players swipe over them to turn the page.
export default panel(
  960,
  640,
  label('titleLabel', 186, 600, styles.note, 'left', { room: 640 }),
  box('itemView', 'board/ui_alphaBoard', 12, 32, 700, 520),
  image('selectImg', 'cell/ui_fairyFrame', 0, 0, { zorder: 5 }),
  innerBoard(X, 40, WIDTH, 512),
  imageSlot('combatImg', MIDDLE, 520),
  label('combatLabel', MIDDLE, 482, styles.heading, 'centre'),
  label('desLabel', MIDDLE, 434, styles.note, 'centre', { room: WIDTH - 22 }),
  [1, 2, 3, 4, 5, 6, 7].map((row, i) =>
    label(`starProValue${row}`, X + 14, 396 - i * 34, styles.text, 'left', { room: WIDTH - 20 }),
  ),
  textButton('upBtn', MIDDLE, 91, { width: 150, kind: 'main', captionName: 'btnLabel' }),
)
