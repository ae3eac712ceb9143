import { box, image, imageSlot, label, panel, text } from './kit/notation'
import { innerBoard, MARGIN, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [640, 520]
const BOARD = { y: 210, height: 220 }
const BOX_SPACING = 108

/** The places of the rewards in the order of the moving light: upper row to the right, then lower row to the left. */
const rewardPlaces = Array.from({ length: 10 }, (_, i) => ({
  x: WIDTH / 2 + ((i < 5 ? i : 9 - i) - 2) * BOX_SPACING,
  y: BOARD.y + (i < 5 ? 158 : 60),
}))

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT),
  innerBoard(MARGIN, BOARD.y, WIDTH - 2 * MARGIN, BOARD.height),
  rewardPlaces.map(({ x, y }, i) => [
    image(`cell${i + 1}`, 'cell/ui_cell1', x, y),
    image(`mark${i + 1}`, 'icon/ui_yesIcon', x + 22, y - 20, { zorder: 3 }),
  ]),
  box('selectIcon', 'board/ui_board15', 0, 0, 92, 92, { zorder: 4 }),
  text('剩余奖励', MARGIN, 180, styles.note),
  label('awardCountLabel', MARGIN + 92, 180, styles.text),
  label('keyLabel', WIDTH - MARGIN - 80, 180, styles.note, 'right'),
  label('keyCountLabel', WIDTH - MARGIN - 68, 180, styles.text),
  textButton('refreshBtn', 180, 110, { caption: '刷 新', width: 170 }),
  imageSlot('refreshKeyIcon', 158, 64, { scale: 0.8 }),
  label('refreshKeyCountLabel', 180, 64, styles.text),
  textButton('openBtn', 460, 110, { caption: '开 启', width: 170, kind: 'main' }),
  imageSlot('keyIcon', 436, 64, { scale: 0.8 }),
  label('countLabel', 458, 64, styles.text),
  label('tipsLabel', WIDTH / 2, 28, styles.note, 'centre'),
)
