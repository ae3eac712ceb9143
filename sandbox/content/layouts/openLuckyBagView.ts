import { group, imageSlot, panel } from './kit/notation'
import { PAGE_LAYOUT } from './kit/sidePage'

const { width, height } = PAGE_LAYOUT

export default panel(
  width,
  height,
  imageSlot('tittleBg', width / 2, height - 46),
  group('itemList', 0, 0, width, height - 106),
)
