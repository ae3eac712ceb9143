import { RichLabel } from '../../ui/common/RichLabel'
import type { Disposable } from '../../ui/widgets/Belongings'
import { QVImageView } from '../../ui/widgets/QVImageView'
import { QVNode } from '../../ui/widgets/QVNode'
import type { ChatItemInfo } from '../social/ChatItemInfo'

const WIDTH = 408
const HEIGHT = 96
const OPACITY = 200
const TEXT_WIDTH = 388
const TEXT_LEFT = 10
const TEXT_BOTTOM = 16
/** In frames. */
const SHOWN = 180

/** The newest line of the chat, for a moment, while the chat itself is closed. Touches go through it. */
export class SceneChatView extends QVNode {
  private readonly board = this.addOwn(new QVImageView())
  private label: RichLabel | null = null
  private wait: Disposable | null = null

  constructor() {
    super()
    this.board.setFrame('board/ui_blackBoard.png')
    this.board.scale9 = true
    this.board.setCapInsets({ x: 4, y: 4, width: 2, height: 2 })
    this.board.setContentSize(WIDTH, HEIGHT)
    this.board.setAnchorPoint(0, 0)
    this.board.opacity = OPACITY
    this.board.visible = false
  }

  /** In place of the line before it. Of all that is said between two frames only the last is seen, and built. */
  show(line: ChatItemInfo) {
    this.hideSceneChatView()
    this.wait = this.afterFrames(1, () => this.build(line))
  }

  hideSceneChatView() {
    this.wait = this.drop(this.wait)
    this.label = this.drop(this.label)
    this.board.visible = false
  }

  private build(line: ChatItemInfo) {
    this.wait = this.afterFrames(SHOWN, this.hideSceneChatView)
    this.board.visible = true
    this.label = this.own(new RichLabel(TEXT_WIDTH))
    this.board.addChild(this.label)
    this.label.setCharInfo(line)
    this.label.setPosition(TEXT_LEFT, TEXT_BOTTOM + this.label.getHeight() / 2)
  }
}
