import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'

const LIFETIME_TICKS = 180
const FONT_SIZE = 18
const TEXT_SIZE = { width: 160, height: 60 }
const BACKGROUND_SIZE = { width: 180, height: 100 }
/** The part of the background's picture that is stretched. */
const STRETCHED_PART = { x: 40, y: 25, width: 1, height: 1 }
const ALIGN_CENTER = 1
const TEXT_OFFSET_Y = 14
const BACKGROUND_Z_ORDER = 100
const TEXT_Z_ORDER = 200

/** A speech bubble over a figure's head. */
export class ChatPopView {
  private readonly _label = facade.displayFactory.newQVLabel(FONT_SIZE, false, TEXT_SIZE)
  private readonly _bg = facade.displayFactory.newQVImageView()
  /** Frames until the bubble disappears. */
  private _time = 0

  /** `posX` and `posY` are the middle of the bubble. */
  constructor(
    private readonly _container: Node,
    posX: number,
    posY: number,
  ) {
    this._label.horizontalAlignment = ALIGN_CENTER
    this._label.verticalAlignment = ALIGN_CENTER
    this._label.setPosition(posX, posY + TEXT_OFFSET_Y)
    this._bg.setSpriteFrame('board/ui_peChatBoard.png')
    this._bg.setCapInsets(STRETCHED_PART)
    this._bg.scale9 = true
    this._bg.setContentSize(BACKGROUND_SIZE.width, BACKGROUND_SIZE.height)
    this._bg.setPosition(posX, posY)
  }

  /** Replaces the previous text. */
  show(content: string) {
    this._time = LIFETIME_TICKS
    this._label.text = content
    if (!this._bg.parent) this._container.addChild(this._bg, BACKGROUND_Z_ORDER)
    if (!this._label.parent) this._container.addChild(this._label, TEXT_Z_ORDER)
    facade.ticker.addTick(this.tick, this)
  }

  hide() {
    facade.ticker.removeTick(this.tick, this)
    this._bg.removeFromParent()
    this._label.removeFromParent()
  }

  tick() {
    this._time--
    if (this._time <= 0) this.hide()
  }

  dispose() {
    this.hide()
    this._label.dispose()
    this._bg.dispose()
  }
}
