import { box, image, imageSlot, label, panel } from './kit/notation'
import { innerBoard, MARGIN, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [536, 440]
/** The cells for the rewards: ten in two rows. */
const CELL = { spacing: 92, rows: [237, 145] }
const BUTTONS = { y: 56, width: 190, height: 55 }
const LINE_Y = { text: HEIGHT - 90, gains: HEIGHT - 129 }

const buttons = [
  box('outBtn', 'btn/ui_btn1_2', 46, BUTTONS.y - 27, BUTTONS.width, BUTTONS.height),
  label('titleLabel1', 141, BUTTONS.y, styles.heading, 'centre'),
  box('againBtn', 'btn/ui_btn1_1', 300, BUTTONS.y - 27, BUTTONS.width, BUTTONS.height),
  label('titleLabel2', 395, BUTTONS.y, styles.heading, 'centre'),
]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '挑战结果'),
  imageSlot('flagIcon', 100, HEIGHT - 42, { scale: 0.6 }),
  label('descLabel', 38, LINE_Y.text, styles.small),
  label('desLabel', 260, LINE_Y.text, styles.note),
  [1, 2, 3].map(i => image(`starIcon${i}`, 'icon/ui_startIcon0', 330 + 48 * i, LINE_Y.text)),
  label('expLabel', 38, LINE_Y.gains, styles.note, 'left', { text: '经验：' }),
  label('expValue', 98, LINE_Y.gains, styles.text, 'left', { text: '0' }),
  label('moneyLabel', 250, LINE_Y.gains, styles.note, 'left', { text: '铜币：' }),
  label('moneyValue', 310, LINE_Y.gains, styles.text, 'left', { text: '0' }),
  innerBoard(MARGIN, 94, WIDTH - 2 * MARGIN, 194),
  CELL.rows.map((y, row) =>
    Array.from({ length: 5 }, (_, i) =>
      image(`cell${row * 5 + i + 1}`, 'cell/ui_cell1', 84 + CELL.spacing * i, y),
    ),
  ),
  buttons,
)
