import { group, imageSlot, panel } from './kit/notation'
import { SHEET } from './kit/sidePage'

const { width, height } = SHEET

export default panel(
  width,
  height,
  imageSlot('tittleBg', width / 2, height - 46),
  group('itemList', 0, 0, width, height - 106),
)
