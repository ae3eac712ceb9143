import { checkBox, group, label, panel, paragraph } from './kit/notation'
import { innerBoard, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [640, 440]
const FEEDBACK_TYPES = ['游戏错误', '充值问题', '游戏建议', '其他']

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '联系GM'),
  FEEDBACK_TYPES.map((name, i) => [
    checkBox(`checkBox_${i + 1}`, 54 + i * 146, 338),
    label(`typeLabel_${i + 1}`, 78 + i * 146, 338, styles.text, 'left', { text: name }),
  ]),
  innerBoard(28, 104, WIDTH - 56, 196),
  paragraph('detailLabel', 44, 116, WIDTH - 88, 172, styles.text),
  group('layer', 28, 104, WIDTH - 56, 196),
  textButton('sendBtn', WIDTH / 2, 58, { caption: '发  送', width: 180, kind: 'main' }),
)
