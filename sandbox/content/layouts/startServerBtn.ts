import { box, label, panel } from './kit/notation'
import { styles } from './kit/styles'

export default panel(
  190,
  62,
  box('areaBtn__1', 'btn/ui_btn1_1', 5, 4, 180, 55),
  label('titleLabel', 95, 31, styles.heading, 'centre', { room: 160 }),
)
