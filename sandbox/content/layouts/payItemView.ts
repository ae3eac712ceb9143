import { background, image, imageSlot, label, panel, picture, text } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [218, 210]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_innerBoard', 0, 0, WIDTH, HEIGHT),
  imageSlot('bg', MIDDLE, 150, { scale: 0.62 }),
  image('awardFlag', 'flag/ui_firstPayFlag', 38, 178),
  picture('icon/ui_moneyIcon1', 44, 84),
  label('countLabel1', 66, 84, styles.heading),
  text('赠', 134, 84, styles.note),
  label('countLabel2', 158, 84, styles.text),
  background('btn/ui_btn1_2', 24, 10, WIDTH - 48, 55),
  label('priceLabel', MIDDLE, 38, styles.heading, 'centre'),
)
