import { background, imageSlot, label, panel } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [846, 92]
const privilege = (number: number, x: number) => [
  label(`propName${number}`, x, HEIGHT / 2, styles.text),
  label(`propValue${number}`, x + 200, HEIGHT / 2, styles.heading),
]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_innerBoard', 0, 0, WIDTH, HEIGHT),
  imageSlot('iconImg', 50, HEIGHT / 2),
  privilege(1, 108),
  privilege(2, 500),
)
