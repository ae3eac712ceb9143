import { cell, imageSlot, list, panel, paragraph } from './kit/notation'
import { innerBoard, MARGIN, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [700, 500]
const BUTTON_LIST_WIDTH = 180
const PAGE = { x: 216, width: 460 }
const MIDDLE = PAGE.x + PAGE.width / 2

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '炼丹'),
  list('btnListView', MARGIN, MARGIN, BUTTON_LIST_WIDTH, 400),
  innerBoard(PAGE.x, MARGIN, PAGE.width, 400),
  imageSlot('bgImg', MIDDLE, 264),
  cell('materialCell', MIDDLE, 174),
  textButton('liandanBtn', PAGE.x + PAGE.width - 96, 66, { caption: '炼丹', width: 160, kind: 'main' }),
  paragraph('descLabel', PAGE.x + 14, 34, 260, 64, styles.note),
)
