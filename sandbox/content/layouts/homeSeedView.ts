import { list, panel } from './kit/notation'
import { GAP, innerBoard, MARGIN, windowFrame } from './kit/parts'

const [WIDTH, HEIGHT] = [788, 540]
const LISTS = { y: MARGIN, height: 440 }
const BUTTON_LIST_WIDTH = 180

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '选择种子'),
  list('btnListView', MARGIN, LISTS.y, BUTTON_LIST_WIDTH, LISTS.height),
  innerBoard(MARGIN + BUTTON_LIST_WIDTH + GAP, LISTS.y, 548, LISTS.height),
  list('itemListView', MARGIN + BUTTON_LIST_WIDTH + GAP + 4, LISTS.y + 4, 540, LISTS.height - 8),
)
