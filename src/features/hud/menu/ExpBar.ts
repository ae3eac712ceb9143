import { facade, gameData } from '../../../core/roots'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const CENTER_Y = 4
const OPACITY = 200
const SEGMENT_COUNT = 10
/** Width of a segment's picture file. */
const SEGMENT_WIDTH = 96

/** The experience bar along the lower edge of the window, in ten segments. */
export class ExpBar extends QVNode {
  private readonly bar = new QVProgressBar()

  constructor() {
    super()
    this.addBackground()
    this.addOwn(this.bar)
    this.bar.initUI('bar/ui_expBar.png', 0, gameData.winWidth)
    this.bar.setPosition(0, CENTER_Y)
    this.addSegmentFrames()
    this.update()
  }

  private addBackground() {
    const { winWidth } = gameData
    const board = this.addOwn(new QVSprite())
    board.setFrame('board/ui_blackBoard.png')
    board.opacity = OPACITY
    // The picture is 10 points wide, so the strip is wider than the window.
    board.scaleX = winWidth / 2
    board.setPosition(winWidth / 2, CENTER_Y)
  }

  private addSegmentFrames() {
    const width = Math.ceil(gameData.winWidth / SEGMENT_COUNT)
    for (let i = 0; i < SEGMENT_COUNT; i++) {
      const frame = this.own(new QVSprite())
      frame.setFrame('bar/ui_expBarBg.png')
      frame.scaleX = width / SEGMENT_WIDTH
      frame.setPosition((i + 0.5) * width, CENTER_Y)
      facade.layerManager.mainMenuContainer.addChild(frame)
    }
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
  const levelStart = expTemplateList.getInfo(level)?.totalExp ?? 0
  const levelEnd = expTemplateList.getInfo(level + 1)?.totalExp ?? 0
  if (levelEnd <= levelStart) return 0
  return Math.floor((100 * (exp - levelStart)) / (levelEnd - levelStart))
}
