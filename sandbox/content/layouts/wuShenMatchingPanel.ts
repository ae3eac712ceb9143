import { label, panel } from './kit/notation'
import { innerBoard, MARGIN, questionFrame, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [460, 320]

export default panel(
  WIDTH,
  HEIGHT,
  questionFrame(WIDTH, HEIGHT, '正在匹配'),
  innerBoard(MARGIN, 104, WIDTH - 2 * MARGIN, 140),
  label('timeLabel', WIDTH / 2, 190, { ...styles.title, fontSize: 64 }, 'centre'),
  label('tipsLabel', WIDTH / 2, 130, styles.note, 'centre', { text: '匹配成功后将自动进入活动' }),
  textButton('getBtn', WIDTH / 2, 56, { caption: '取消匹配', width: 200 }),
)
