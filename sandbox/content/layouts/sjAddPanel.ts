import { panel, tiles } from './kit/notation'
import { innerBoard, MARGIN, questionFrame, textButton } from './kit/parts'

const [WIDTH, HEIGHT] = [660, 560]

export default panel(
  WIDTH,
  HEIGHT,
  questionFrame(WIDTH, HEIGHT, '以下玩家邀请你添加好友'),
  innerBoard(MARGIN, 96, WIDTH - 2 * MARGIN, 392),
  tiles('itemListView', 34, 104, WIDTH - 68, 376),
  textButton('btn2', '全部拒绝', 210, 56, 180, 'plain', 'btnLabel2'),
  textButton('btn1', '全部同意', 450, 56, 180, 'main', 'btnLabel1'),
)
