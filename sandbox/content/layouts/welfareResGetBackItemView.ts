import { background, image, label, panel, tiles } from './kit/notation'
import { line, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [342, 386]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_innerBoard', 0, 0, WIDTH, HEIGHT),
  image('titleImg', 'flag/ui_welfareResFlag1', MIDDLE, 354),
  line(MIDDLE, 326, 300),
  label('decLabel', 24, 300, styles.text),
  label('expLabel', 92, 300, styles.heading),
  tiles('scrollView__1', 6, 112, 330, 164),
  image('hasGotFlag', 'flag/ui_acceptedFlag', MIDDLE, 194),
  image('moneyIcon', 'icon/ui_moneyIcon1', MIDDLE - 40, 88),
  label('priceLabel', MIDDLE - 16, 88, styles.heading),
  textButton('buyBtn', MIDDLE, 38, { width: 180, kind: 'main', captionName: 'btnLabel' }),
)
