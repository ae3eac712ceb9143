import { background, image, imageSlot, label, panel, picture } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [275, 401]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_innerBoard', 2, 0, WIDTH - 4, HEIGHT),
  label('nameLabel', MIDDLE, 374, styles.heading, 'centre', { room: 240 }),
  label('desLabel', MIDDLE, 342, styles.note, 'right'),
  label('timeLabel', MIDDLE, 342, styles.note),
  imageSlot('icon', MIDDLE, 209, { scale: 0.9 }),
  label('giveLabel', MIDDLE, 122, styles.text, 'centre', { room: 240 }),
  label('priceLabel1', 80, 86, styles.note, 'centre'),
  picture('bar/ui_bar5', 80, 86, { scaleX: 0.2 }),
  label('priceLabel2', 180, 86, { ...styles.heading, fontSize: 30 }, 'centre'),
  textButton('buyBtn', MIDDLE, 38, { caption: '购 买', width: 180, kind: 'main' }),
  picture('icon/ui_numTipIcon', 248, 300, { scale: 1.4 }),
  label('countLabel', 248, 300, styles.note, 'centre'),
  image('sellOutIcon', 'flag/ui_sellOutFlag', MIDDLE, 214),
)
