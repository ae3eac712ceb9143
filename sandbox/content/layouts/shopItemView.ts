import { background, box, cell, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const WIDTH = 279
const HEIGHT = 243
const MIDDLE = WIDTH / 2
const TOP = HEIGHT - 26

// An item with its name and price. To its left is the number that the player can still buy.
export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_innerBoard', 0, 0, WIDTH, HEIGHT),
  label('nameLabel', MIDDLE, TOP, styles.text, 'centre'),
  cell('cellLayer', MIDDLE, 146),
  image('flagView', 'flag/ui_huoFlag', 26, TOP - 30),
  label('buyLabel', 48, 160, styles.note, 'centre', { text: '可购' }),
  label('countLabel', 48, 132, styles.heading, 'centre'),
  label('levelLabel', MIDDLE, 82, { ...styles.note, color: { r: 255, g: 140, b: 120 } }, 'centre'),
  background('board/ui_board3', 54, 18, 171, 44),
  image('moneyIcon', 'icon/ui_moneyIcon1', 80, 40),
  label('priceLabel', MIDDLE + 10, 40, styles.heading, 'centre'),
  box('sellOutMask', 'board/ui_blackBoard', 4, 4, WIDTH - 8, HEIGHT - 8, { opacity: 150 }),
  image('sellOutIcon', 'flag/ui_sellOutFlag', MIDDLE, 140),
)
