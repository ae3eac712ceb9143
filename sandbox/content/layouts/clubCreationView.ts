import { background, group, label, panel } from './kit/notation'
import { questionFrame, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [480, 330]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  questionFrame(WIDTH, HEIGHT, '创建家族'),
  label('desLabel1_Copy0', MIDDLE - 58, 236, styles.text, 'right'),
  label('desLabel2', MIDDLE, 236, styles.heading, 'centre'),
  label('desLabel3', MIDDLE + 58, 236, styles.text),
  label('desLabel4', MIDDLE, 200, styles.note, 'centre'),
  background('board/ui_board3', 76, 122, 328, 54),
  group('labelLayer', 90, 131, 300, 36),
  textButton('okBtn__1', 140, 56, { width: 160, kind: 'main' }),
  textButton('calBtn__1', 340, 56, { width: 160 }),
)
