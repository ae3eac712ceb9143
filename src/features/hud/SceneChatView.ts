import { gameData } from '../../core/roots'
import { RichLabel } from '../../ui/common/RichLabel'
import type { Disposable } from '../../ui/widgets/Belongings'
import { QVImageView } from '../../ui/widgets/QVImageView'
import { QVNode } from '../../ui/widgets/QVNode'
import type { ChatItemInfo } from '../social/ChatItemInfo'

const HEIGHT = 96
/** In a narrow window such as a tablet's, the board is shorter and ends before the icon for automatic fighting. */
const getWidth = () => Math.min(408, gameData.winWidth / 2 - 157)
const OPACITY = 200
const TEXT_MARGIN = 10
const TEXT_BOTTOM = 16
const DISPLAY_FRAMES = 180

/** Shows the newest chat line for a few seconds while the chat panel is closed. Touches go through it. */
export class SceneChatView extends QVNode {
  private readonly background = this.addOwn(new QVImageView())
  private label: RichLabel | null = null
  private timer: Disposable | null = null

  constructor() {
    super()
    this.background.setFrame('board/ui_blackBoard.png')
    this.background.scale9 = true
    this.background.setCapInsets({ x: 4, y: 4, width: 2, height: 2 })
    this.background.setContentSize(getWidth(), HEIGHT)
    this.background.setAnchorPoint(0, 0)
    this.background.opacity = OPACITY
    this.background.visible = false
  }

  /** Replaces the previous line. Labels are slow to build, so only the last line of a frame gets one, a frame later. */
  show(line: ChatItemInfo) {
    this.hideSceneChatView()
    this.timer = this.afterFrames(1, () => this.showLine(line))
  }

  hideSceneChatView() {
    this.timer = this.drop(this.timer)
    this.label = this.drop(this.label)
    this.background.visible = false
  }

  private showLine(line: ChatItemInfo) {
    this.timer = this.afterFrames(DISPLAY_FRAMES, this.hideSceneChatView)
    this.background.visible = true
    this.label = this.own(new RichLabel(getWidth() - 2 * TEXT_MARGIN))
    this.background.addChild(this.label)
    this.label.setCharInfo(line)
    this.label.setPosition(TEXT_MARGIN, TEXT_BOTTOM + this.label.getHeight() / 2)
  }
}
