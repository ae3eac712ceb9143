import { panel, tiles } from './kit/notation'
import { innerBoard, MARGIN, windowFrame } from './kit/parts'

const [WIDTH, HEIGHT] = [340, 480]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '选择好友'),
  innerBoard(MARGIN, MARGIN, WIDTH - 2 * MARGIN, 380),
  tiles('scrollView__1', 36, 34, 268, 360),
)
