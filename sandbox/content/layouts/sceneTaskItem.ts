import { ColorType } from '../../../src/data/ColorType'
import { image, label, panel, picture } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [244, 40]

export default panel(
  WIDTH,
  HEIGHT,
  picture('bar/ui_bar9', WIDTH / 2, HEIGHT / 2),
  label('titleLabel', 3, HEIGHT / 2, { ...styles.small, color: ColorType.yellow }),
  label('styleLabel', 160, HEIGHT / 2, styles.small),
  image('selectFrame', 'bar/ui_bar10', WIDTH / 2 - 2, HEIGHT / 2),
)
