import { background, bar, box, imageSlot, label, panel, picture, within } from './kit/notation'
import { innerBoard } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [426, 112]
const BAR = { x: 92, width: 184, y: 20 }
const BUTTON = { x: 300, y: 28, width: 112, height: 55 }

export default panel(
  WIDTH,
  HEIGHT,
  innerBoard(0, 0, WIDTH, HEIGHT),
  imageSlot('skillIcon', 44, 66),
  label('levelLabel', 44, 20, styles.text, 'centre'),
  label('propertyLabel', 86, 88, styles.text),
  label('nextPropertyLabel', 240, 88, styles.gain),
  label('percentLabel', 86, 52, styles.note),
  background('bar/ui_barBg', BAR.x - 6, BAR.y - 10, BAR.width + 12, 20),
  bar('bar', 'bar/ui_goldBar', BAR.x + BAR.width / 2, BAR.y, BAR.width, 0),
  within(
    box('inspireBtn', 'btn/ui_btn1_2', BUTTON.x, BUTTON.y, BUTTON.width, BUTTON.height),
    picture('icon/ui_moneyIcon1', 30, BUTTON.height / 2),
  ),
  label('priceLabel', BUTTON.x + 66, BUTTON.y + BUTTON.height / 2, styles.heading, 'centre'),
)
