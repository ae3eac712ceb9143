import { checkBox, group, label, panel, paragraph } from './kit/notation'
import { innerBoard, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [640, 440]
const TYPES = ['游戏错误', '充值问题', '游戏建议', '其他']

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '联系GM'),
  TYPES.map((name, i) => [
    checkBox(`checkBox_${i + 1}`, 54 + i * 146, 338),
    label(`typeLabel_${i + 1}`, name, 78 + i * 146, 338, styles.text),
  ]),
  innerBoard(28, 104, WIDTH - 56, 196),
  paragraph('detailLabel', '', 44, 116, WIDTH - 88, 172, styles.text),
  group('layer', 28, 104, WIDTH - 56, 196),
  textButton('sendBtn', '发  送', WIDTH / 2, 58, 180, 'main'),
)
