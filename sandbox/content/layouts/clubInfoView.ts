import { background, group, label, panel, paragraph, picture } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { PAGE_LAYOUT } from './kit/sidePage'
import { styles } from './kit/styles'

const DONATIONS_HEIGHT = 226
const BOARD_WIDTH = 340
/** The data of the club in two columns: the caption, the value, and their place. */
const CLUB_DATA = [
  ['clubName', 'clubNameLabel', 20, 498],
  ['clubMemNums', 'clubMemNumsLabel', 20, 462],
  ['clubStrength', 'clubStrengthLabel', 20, 426],
  ['clubLeader', 'clubLeaderLabel', 292, 498],
  ['clubMaintenance', 'clubMaintenanceLabel', 292, 462],
  ['clubFortune', 'clubFortuneLabel', 292, 426],
] as const
/** The height at which the client puts its text field into `noticeLayer`. */
const NOTICE_FIELD_Y = 89
/** The notice of the club. While the player edits it, the client shows a text field in its place. */
const NOTICE = { x: 96, y: 278, width: 430, height: 78 }
/** Donations: of diamonds on the left, of copper on the right. */
const DONATIONS = [
  [1, 0, 'goldBtn__1', 'icon/ui_moneyIcon1'],
  [2, PAGE_LAYOUT.width - BOARD_WIDTH, 'coppeyBtn__1', 'icon/ui_moneyIcon2'],
] as const

export default panel(
  PAGE_LAYOUT.width,
  PAGE_LAYOUT.height,
  innerBoard(0, DONATIONS_HEIGHT, PAGE_LAYOUT.width, PAGE_LAYOUT.height - DONATIONS_HEIGHT),
  CLUB_DATA.map(([caption, value, x, y]) => [
    label(caption, x, y, styles.note),
    label(value, x + 70, y, styles.text, 'left', { room: 180 }),
  ]),
  textButton('giveUpIcon', 616, 492, { width: 124, kind: 'danger' }),
  label('warmTipLabel', 20, 388, { ...styles.note, color: { r: 255, g: 140, b: 110 } }),
  label('clubNotice', 20, 342, styles.note),
  background('board/ui_board3', NOTICE.x - 10, NOTICE.y - 8, NOTICE.width + 20, NOTICE.height + 16),
  paragraph('clubDelLabel', NOTICE.x, NOTICE.y, NOTICE.width, NOTICE.height, styles.small),
  group(
    'noticeLayer',
    NOTICE.x - 4,
    NOTICE.y + NOTICE.height / 2 - NOTICE_FIELD_Y,
    NOTICE.width,
    2 * NOTICE_FIELD_Y,
  ),
  textButton('baocunBtn__1', 616, 318, { width: 124, kind: 'main' }),
  label('tipsLabel11', 20, 248, styles.note),

  DONATIONS.map(([first, x, button, icon]) => [
    innerBoard(x, 0, BOARD_WIDTH, DONATIONS_HEIGHT - 12),
    [first, first + 2, first + 4].map((i, row) => [
      label(`label${i}`, x + 20, 186 - row * 34, styles.note),
      label(`infoLabel${i}`, x + 130, 186 - row * 34, styles.text),
    ]),
    label(`tipsLabel${first}`, x + BOARD_WIDTH / 2, 84, styles.note, 'centre'),
    textButton(button, x + BOARD_WIDTH / 2, 38, { width: 190, kind: 'main' }),
    picture(icon, x + BOARD_WIDTH / 2 - 56, 38),
  ]),
)
