import { imageSlot, panel, paragraph } from './kit/notation'
import { MARGIN, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [664, 408]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '仙园说明'),
  imageSlot('bgImg', WIDTH / 2, MARGIN + 150),
  paragraph('descLabel', 2 * MARGIN, MARGIN + 16, WIDTH - 4 * MARGIN, 268, styles.text),
)
