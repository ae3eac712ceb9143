import { ColorType } from '../../../src/data/ColorType'
import { background, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [846, 92]
/** The client makes the value of the present level grey if it is above 0. This makes 0 grey, too. */
const presentValue = { ...styles.heading, color: ColorType.smoke }
const privilege = (number: number, x: number, valueStyle = styles.heading) => [
  label(`propName${number}`, x, HEIGHT / 2, styles.text),
  label(`propValue${number}`, x + 200, HEIGHT / 2, valueStyle),
]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_innerBoard', 0, 0, WIDTH, HEIGHT),
  imageSlot('iconImg', 50, HEIGHT / 2),
  privilege(1, 108, presentValue),
  privilege(2, 500),
)
