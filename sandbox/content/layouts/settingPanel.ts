import { label, panel, tiles } from './kit/notation'
import { innerBoard, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [711, 556]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '设置'),
  label('idLabel', 44, 466, styles.note),
  innerBoard(40, 104, 631, 259),
  tiles('listView__1', 40, 108, 631, 252),
  textButton('contactGMBtn', 140, 60, { caption: '联系GM', width: 180 }),
  textButton('resetBtn', WIDTH / 2, 60, { caption: '脱离卡死', width: 180 }),
  textButton('changeIdBtn', WIDTH - 140, 60, { caption: '切换账号', width: 180, kind: 'danger' }),
)
