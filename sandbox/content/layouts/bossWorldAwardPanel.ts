import { image, panel, paragraph } from './kit/notation'
import { innerBoard, MARGIN, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [480, 450]
const cell = (i: number) =>
  image(`cell${i + 1}`, 'cell/ui_cell1', 93 + 98 * (i % 4), 247 - 98 * Math.floor(i / 4))

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT),
  paragraph('produceLabel', 40, 300, WIDTH - 80, 76, styles.small),
  innerBoard(MARGIN, 94, WIDTH - 2 * MARGIN, 206),
  Array.from({ length: 8 }, (_, i) => cell(i)),
  textButton('goBtn__1', WIDTH / 2, 56, { caption: '前往挑战', width: 200, kind: 'main' }),
)
