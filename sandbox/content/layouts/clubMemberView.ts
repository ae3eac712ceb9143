import { box, image, label, panel, text, tiles } from './kit/notation'
import { textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const FOOTER_Y = 32
/** The captions above the columns of `clubMemberItemView`, and their x. */
const CAPTIONS = [
  ['名称', 112],
  ['等级', 268],
  ['贡献', 334],
  ['战力', 440],
  ['状态', 548],
  ['操作', 644],
] as const

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  CAPTIONS.map(([caption, x]) => text(caption, x, 514, styles.note, 'centre')),
  tiles('listView', 0, 74, PAGE_LAYOUT.width, 424),

  textButton('requteBtn', 100, FOOTER_Y, { caption: '    申请信息', width: 190, kind: 'main' }),
  image('requteImg', 'icon/ui_leagueIcon2', 36, FOOTER_Y, { scale: 0.8 }),
  box('handleBtn_Copy0', 'board/ui_board3', 204, FOOTER_Y - 18, 52, 36),
  image('tipPop', 'icon/ui_numTipIcon', 190, FOOTER_Y + 24),
  label('numLabel', 230, FOOTER_Y, styles.text, 'centre'),

  box('borad1__3', 'board/ui_board3', 452, 6, 236, 52),
  label('limitLabel', 466, FOOTER_Y, styles.text, 'left', { room: 180 }),
  image('imgBtn', 'icon/ui_foldIcon', 664, FOOTER_Y),
  box('conditionBtn', 'board/ui_alphaBoard', 452, 0, 236, 64),
)
