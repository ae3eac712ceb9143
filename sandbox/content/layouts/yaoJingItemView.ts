import { background, image, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [166, 236]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_innerBoard', 0, 0, WIDTH, HEIGHT),
  imageSlot('bg', MIDDLE, HEIGHT / 2),
  label('tipsLabel', MIDDLE, 40, styles.text, 'centre', { text: '敬请期待' }),
  [1, 2, 3, 4, 5].map(star =>
    imageSlot(`starIcon${star}`, MIDDLE + (star - 3) * 27 - 4, HEIGHT - 26, { scale: 0.62 }),
  ),
  image('popIcon', 'icon/ui_numTipIcon', WIDTH - 12, HEIGHT - 12),
)
