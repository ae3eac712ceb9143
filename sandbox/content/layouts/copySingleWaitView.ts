import { background, label, panel, text } from './kit/notation'
import { innerBoard, line, MARGIN, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [520, 320]

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_panelBoard', 0, 0, WIDTH, HEIGHT),
  text('正在匹配队友', WIDTH / 2, HEIGHT - 34, styles.title, 'centre'),
  line(WIDTH / 2, HEIGHT - 64, WIDTH - 2 * MARGIN),
  innerBoard(MARGIN, 104, WIDTH - 2 * MARGIN, 140),
  label('timeLabel', WIDTH / 2, 190, { ...styles.title, fontSize: 64 }, 'centre'),
  text('也可以独自进入，守护仙子', WIDTH / 2, 130, styles.note, 'centre'),
  textButton('cancelBtn', 140, 56, { caption: '取消匹配', width: 200 }),
  textButton('sureBtn', 380, 56, { caption: '单人进入', width: 200, kind: 'main' }),
)
