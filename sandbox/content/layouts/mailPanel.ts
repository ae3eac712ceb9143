import { label, panel, tiles } from './kit/notation'
import { innerBoard, MARGIN, nightGround, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [800, 632]

export default panel(
  WIDTH,
  HEIGHT,
  nightGround(WIDTH, HEIGHT),
  windowFrame(WIDTH, HEIGHT, '邮件'),
  innerBoard(MARGIN, 98, WIDTH - 2 * MARGIN, 456),
  tiles('itemLayer__1', 40, 102, 720, 448),
  label('tipsLabel', WIDTH / 2, 326, styles.text, 'centre', { text: '暂时未获得任何邮件信息！' }),
  textButton('delBtn', 290, 58, { caption: '删除已读', width: 180 }),
  textButton('acceptBtn', 510, 58, { caption: '一键领取', width: 180, kind: 'main' }),
)
