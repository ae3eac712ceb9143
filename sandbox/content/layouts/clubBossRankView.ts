import { list, panel } from './kit/notation'
import { innerBoard, MARGIN, windowFrame } from './kit/parts'

const [WIDTH, HEIGHT] = [640, 560]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT),
  innerBoard(MARGIN, MARGIN, WIDTH - 2 * MARGIN, 460),
  list('listView', MARGIN + 8, MARGIN + 8, WIDTH - 2 * MARGIN - 16, 444),
)
