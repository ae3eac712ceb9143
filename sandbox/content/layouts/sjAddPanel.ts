import { panel, tiles } from './kit/notation'
import { innerBoard, MARGIN, questionFrame, textButton } from './kit/parts'

const [WIDTH, HEIGHT] = [660, 560]

export default panel(
  WIDTH,
  HEIGHT,
  questionFrame(WIDTH, HEIGHT, '以下玩家邀请你添加好友'),
  innerBoard(MARGIN, 96, WIDTH - 2 * MARGIN, 392),
  tiles('itemListView', 34, 104, WIDTH - 68, 376),
  textButton('btn2', 210, 56, { caption: '全部拒绝', width: 180, captionName: 'btnLabel2' }),
  textButton('btn1', 450, 56, { caption: '全部同意', width: 180, kind: 'main', captionName: 'btnLabel1' }),
)
