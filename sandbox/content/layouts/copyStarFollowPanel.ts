import { FOLLOW_WIDTH, followLines, linesHeight } from './kit/follow'
import { image, panel } from './kit/notation'

const HEIGHT = linesHeight(5)

export default panel(
  FOLLOW_WIDTH,
  HEIGHT,
  followLines([
    ['通关评价：', 'infoLabel1'],
    ['通关用时：', 'infoLabel2'],
    ['剩余时间：', 'infoLabel3'],
    ['', 'infoLabel4', 'tipsLabel4'],
    ['', 'infoLabel5', 'tipsLabel5'],
  ]),
  [1, 2, 3].map(i => image(`star${i}`, 'icon/ui_startIcon5', 98 + 36 * i, HEIGHT - 25, { scale: 0.8 })),
)
