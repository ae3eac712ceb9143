import { background, box, image, imageSlot, label, panel, scroll, text } from './kit/notation'
import { innerBoard, MARGIN, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const WIDTH = 760
const HEIGHT = 492
const RIGHT_HALF_X = 320
const KEY = { width: 76, height: 60, gap: 9 }

/** Keys for the digits in two rows. The 0 is last. */
const keys = [1, 2, 3, 4, 5, 6, 7, 8, 9, 0].map((digit, i) => {
  const x = RIGHT_HALF_X + (i % 5) * (KEY.width + KEY.gap)
  const y = 246 - Math.floor(i / 5) * (KEY.height + KEY.gap)
  return [
    box(`numBtn${digit}`, 'btn/ui_btn1_1', x, y, KEY.width, KEY.height),
    text(String(digit), x + KEY.width / 2, y + KEY.height / 2, styles.title, 'centre'),
  ]
})

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT),
  innerBoard(MARGIN, MARGIN, 276, 388),
  image('cellBg', 'cell/ui_cell1', 81, 355),
  label('nameLabel', 130, 355, styles.small, 'left', { room: 160 }),
  scroll('textScrollView', 44, 44, 240, 256),
  label('maxLabel', RIGHT_HALF_X, 392, styles.note),
  label('maxCount', RIGHT_HALF_X + 108, 392, styles.text),
  label('buyCount', RIGHT_HALF_X, 344, styles.note),
  background('board/ui_board3', RIGHT_HALF_X + 108, 322, 150, 44),
  label('countLabel', RIGHT_HALF_X + 183, 344, styles.heading, 'centre'),
  box('backBtn', 'btn/ui_btn1_3', RIGHT_HALF_X + 270, 320, 146, 48),
  text('删除', RIGHT_HALF_X + 343, 344, styles.heading, 'centre'),
  keys,
  label('payLabel', RIGHT_HALF_X, 140, styles.note),
  imageSlot('moneyIcon', RIGHT_HALF_X + 72, 140),
  label('moneyLabel', RIGHT_HALF_X + 98, 140, styles.heading),
  box('buyBtn', 'btn/ui_btn1_2', RIGHT_HALF_X + 98, 44, 220, 60),
  text('确 定', RIGHT_HALF_X + 208, 75, styles.heading, 'centre'),
)
