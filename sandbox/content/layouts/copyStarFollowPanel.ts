import { FOLLOW_WIDTH, followLines, linesHeight } from './kit/follow'
import { image, panel } from './kit/notation'

const HEIGHT = linesHeight(5)

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followLines([
    { caption: '通关评价：', value: 'infoLabel1' },
    { caption: '通关用时：', value: 'infoLabel2' },
    { caption: '剩余时间：', value: 'infoLabel3' },
    { captionName: 'tipsLabel4', value: 'infoLabel4' },
    { captionName: 'tipsLabel5', value: 'infoLabel5' },
  ]),
  [1, 2, 3].map(i => image(`star${i}`, 'icon/ui_startIcon5', 98 + 36 * i, HEIGHT - 25, { scale: 0.8 })),
)
