import { box, button, label, panel, text, tiles } from './kit/notation'
import { line, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [460, 480]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  box('board', 'board/ui_panelBoard', 0, 0, WIDTH, HEIGHT),
  label('nameLabel', MIDDLE, HEIGHT - 36, styles.title, 'centre', { room: 300 }),
  button('closeBtn', 'btn/ui_closeBtn2', WIDTH - 20, HEIGHT - 20),
  // The client starts the rows 15 points further to the right.
  tiles('scrollView__1', 15, 142, 430, 262),
  text('原价', 60, 112, styles.note),
  label('priceLabel1', 112, 112, styles.text),
  line(128, 112, 90),
  text('现价', 250, 112, styles.note),
  label('priceLabel2', 302, 112, styles.heading),
  textButton('buyBtn', MIDDLE, 54, { caption: '购买', width: 200, kind: 'main' }),
)
