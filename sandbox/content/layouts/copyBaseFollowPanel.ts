import { FOLLOW_WIDTH, followLines, linesHeight } from './kit/follow'
import { panel } from './kit/notation'

export default panel(
  FOLLOW_WIDTH,
  linesHeight(3),
  followLines([
    ['剩余时间：', 'infoLabel1'],
    ['战胜怪物：', 'infoLabel2'],
    ['', 'infoLabel3', 'tipsLabel3'],
  ]),
)
