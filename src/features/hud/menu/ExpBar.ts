import { facade, gameData } from '../../../core/roots'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const CENTER_Y = 4
const OPACITY = 200
const SEGMENTS = 10
/** Width of a segment's picture file. */
const SEGMENT_WIDTH = 96

/** The experience bar along the lower edge of the window, in ten segments. */
export class ExpBar extends QVNode {
  private readonly bar = new QVProgressBar()

  constructor() {
    super()
    const { winWidth } = gameData
    const board = this.addOwn(new QVSprite())
    board.setFrame('board/ui_blackBoard.png')
    board.opacity = OPACITY
    board.scaleX = winWidth / 2
    board.setPosition(winWidth / 2, CENTER_Y)
    this.addOwn(this.bar)
    this.bar.initUI('bar/ui_expBar.png', 0, winWidth)
    this.bar.setPosition(0, CENTER_Y)
    const width = Math.ceil(winWidth / SEGMENTS)
    for (let i = 0; i < SEGMENTS; i++) {
      const segment = this.own(new QVSprite())
      segment.setFrame('bar/ui_expBarBg.png')
      segment.scaleX = width / SEGMENT_WIDTH
      segment.setPosition((i + 0.5) * width, CENTER_Y)
      facade.layerManager.mainMenuContainer.addChild(segment)
    }
    this.update()
  }

  update() {
    this.bar.setPercent(getPercent())
  }
}

/** The player's progress from his level to the next one. */
function getPercent() {
  const { expTemplateList } = gameData.allTemplates
  const { level = 0, exp = 0 } = gameData.selfPlayerInfo ?? {}
  if (level >= expTemplateList.maxLevel) return 100
  const from = expTemplateList.getInfo(level)?.totalExp ?? 0
  const to = expTemplateList.getInfo(level + 1)?.totalExp ?? 0
  return to > from ? Math.floor((100 * (exp - from)) / (to - from)) : 0
}
