import { label, panel, tiles } from './kit/notation'
import { innerBoard, MARGIN, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [692, 556]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '邀请组队'),
  innerBoard(MARGIN, 96, WIDTH - 2 * MARGIN, 388),
  tiles('itemscrollView__1', 32, 102, 628, 376),
  label('tipsLabel', WIDTH / 2, 290, styles.text, 'centre'),
  textButton('yaoqingBtn1', 220, 56, { width: 200, captionName: 'yaoqingLabel1' }),
  textButton('yaoqingBtn2', 470, 56, { width: 200, kind: 'main', captionName: 'yaoqingLabel2' }),
)
