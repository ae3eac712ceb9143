import { FOLLOW_WIDTH, followLines, linesHeight } from './kit/follow'
import { panel } from './kit/notation'

export default panel(
  FOLLOW_WIDTH,
  linesHeight(4),
  followLines([
    { caption: '剩余时间：', value: 'infoLabel1' },
    { caption: '战胜怪物：', value: 'infoLabel2' },
    { caption: '当前关卡：', captionName: 'tipsLabel3', value: 'infoLabel3' },
    { captionName: 'tipsLabel4', value: 'infoLabel4' },
  ]),
)
