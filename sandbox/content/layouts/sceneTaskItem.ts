import { image, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [244, 40]
const textStyle = { ...styles.text, fontSize: 20 }

export default panel(
  WIDTH,
  HEIGHT,
  image('', 'bar/ui_bar9', WIDTH / 2, HEIGHT / 2),
  label('titleLabel', '', 3, HEIGHT / 2, { ...textStyle, color: { r: 255, g: 244, b: 92 } }),
  label('styleLabel', '', 160, HEIGHT / 2, textStyle),
  image('selectFrame', 'bar/ui_bar10', WIDTH / 2 - 2, HEIGHT / 2),
)
