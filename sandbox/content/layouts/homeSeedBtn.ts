import { box, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [180, 70]

export default panel(
  WIDTH,
  HEIGHT,
  box('btnImg', 'btn/ui_btn1_1', 0, 0, WIDTH, HEIGHT),
  imageSlot('iconImg', 40, HEIGHT / 2),
  label('titleLabel', 70, HEIGHT / 2, styles.heading, 'left', { room: 100 }),
)
