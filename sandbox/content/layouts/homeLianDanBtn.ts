import { box, image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [180, 70]

export default panel(
  WIDTH,
  HEIGHT,
  box('btnImg', 'btn/ui_btn1_1', 0, 0, WIDTH, HEIGHT),
  label('titleLabel', WIDTH / 2, HEIGHT / 2, styles.heading, 'centre'),
  image('tipIcon', 'icon/ui_numTipIcon', WIDTH - 14, HEIGHT - 14),
)
