import { cellRow, panel } from './kit/notation'
import { innerBoard, MARGIN, textButton, windowFrame } from './kit/parts'

const [WIDTH, HEIGHT] = [536, 400]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '资源拓展礼包'),
  innerBoard(MARGIN, 110, WIDTH - 2 * MARGIN, 124),
  cellRow('cell', 5, MIDDLE, 172, 94),
  textButton('btn1', MIDDLE, 60, { caption: '立即下载', width: 200, kind: 'main', captionName: 'btnLabel' }),
)
