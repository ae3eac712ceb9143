import { FOLLOW_WIDTH, followLines } from './kit/follow'
import { background, bar, group, imageSlot, label, panel, within } from './kit/notation'
import { GAP } from './kit/parts'
import { styles } from './kit/styles'

const HEIGHT = 290
const MEMBER_ROW = { top: 186, height: 62 }
const FAIRY_BOARD = { width: 230, height: 64 }

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followLines(
    [
      { caption: '当前波次：', value: 'infoLabel1' },
      { caption: '距离下波：', value: 'infoLabel2' },
      { captionName: 'tipsLabel3', value: 'infoLabel3' },
    ],
    HEIGHT,
  ),
  [1, 2, 3].map(i => {
    const y = MEMBER_ROW.top - (i - 0.5) * MEMBER_ROW.height
    return [
      imageSlot(`headIcon${i}`, 40, y, { scale: 0.6 }),
      label(`levelLabel${i}`, 78, y, styles.note),
      label(`nameLabel${i}`, 116, y, styles.small, 'left', { room: 136 }),
    ]
  }),
  within(
    group('Panel_974260', 0, 0, FAIRY_BOARD.width, FAIRY_BOARD.height),
    background('board/ui_innerBoard', 0, 0, FAIRY_BOARD.width, FAIRY_BOARD.height, { opacity: 215 }),
    label('levelLabel', GAP, 44, styles.note),
    label('nameLabel', 48, 44, styles.small),
    background('bar/ui_barBg', GAP, 10, FAIRY_BOARD.width - 2 * GAP, 20),
    bar('hpBar', 'bar/ui_bar8', FAIRY_BOARD.width / 2, 20, FAIRY_BOARD.width - 2 * GAP - 12),
  ),
)
