import { label, panel, tiles } from './kit/notation'
import { innerBoard, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [711, 556]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '设置'),
  label('idLabel', '', 44, 466, styles.note),
  innerBoard(32, 104, 647, 259),
  tiles('listView__1', 40, 108, 631, 252),
  textButton('contactGMBtn', '联系GM', 140, 60, 180),
  textButton('resetBtn', '脱离卡死', WIDTH / 2, 60, 180),
  textButton('changeIdBtn', '切换账号', WIDTH - 140, 60, 180, 'danger'),
)
