import { label, panel, tiles } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [572, 530]

export default panel(
  WIDTH,
  HEIGHT,
  innerBoard(0, 76, WIDTH, HEIGHT - 76),
  // Further to the left, because the grid adds a gap before its first cell.
  tiles('scrollView__1', -4, 84, WIDTH - 4, HEIGHT - 92),
  label('tipsLabel', 8, 38, styles.note, 'left', { text: '注：每天有1次添加推荐好友机会' }),
  textButton('addBtn', WIDTH - 90, 38, {
    caption: '一键添加',
    width: 170,
    kind: 'main',
    captionName: 'btnLabel',
  }),
)
