import { box, image, label, panel, tiles } from './kit/notation'
import { textButton } from './kit/parts'
import { SHEET } from './kit/sidePage'
import { styles } from './kit/styles'

const FOOT = 32
/** Over the columns of `clubMemberItemView`. */
const CAPTIONS = [
  ['名称', 112],
  ['等级', 268],
  ['贡献', 334],
  ['战力', 440],
  ['状态', 548],
  ['操作', 644],
] as const

export default panel(
  SHEET.width,
  SHEET.height,
  CAPTIONS.map(([caption, x]) => label('', caption, x, 514, styles.note, 'centre')),
  tiles('listView', 0, 74, SHEET.width, 424),

  textButton('requteBtn', '    申请信息', 100, FOOT, 190, 'main'),
  image('requteImg', 'icon/ui_menuIcon10', 34, FOOT, { scale: 0.6 }),
  image('handleBtn_Copy0', 'icon/ui_numTipIcon2', 212, FOOT),
  image('tipPop', 'icon/ui_numTipIcon', 190, FOOT + 24),
  label('numLabel', '', 236, FOOT, styles.heading),

  box('borad1__3', 'board/ui_board3', 452, 6, 236, 52),
  label('limitLabel', '', 466, FOOT, styles.text, 'left', { room: 180 }),
  image('imgBtn', 'icon/ui_foldIcon', 664, FOOT),
  box('conditionBtn', 'board/ui_alphaBoard', 452, 0, 236, 64),
)
