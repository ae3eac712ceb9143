import { facade } from '../../core/roots'
import { getText } from '../../data/getText'
import type { SceneController } from '../map/SceneController'
import type { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import { ChatPopView } from './ChatPopView'
import { ScenePlayerView } from './ScenePlayerView'

/** From his place to the middle of the pedestal's picture. */
const PEDESTAL_RISE = 38
/** Beside his title, which is as high. */
const BUBBLE_SIDE = 170
const BUBBLE_HEIGHT = 245
const TICKS_PER_BOAST = 900
const BOASTS = 6

/** The city's king, as a statue that boasts now and then. */
export class SceneChenZhu extends ScenePlayerView {
  protected override readonly pedestalHeight = 68
  private readonly _shadowPath = facade.resPath.getUIPath('outPic/cityKing_bg.png')
  private readonly _chatPopView = new ChatPopView(this, BUBBLE_SIDE, BUBBLE_HEIGHT)
  private _popTime = 0

  override initView(info: ScenePlayerInfo, controller: SceneController) {
    super.initView(info, controller)
    facade.ticker.addTick(this.chatPopTick, this)
  }

  chatPopTick() {
    if (++this._popTime < TICKS_PER_BOAST) return
    this._popTime = 0
    const boast = Math.floor(Math.random() * BOASTS)
    this._chatPopView.show(getText(`CityKingChatPop.text${boast}`))
  }

  protected override updateContentSize() {
    this.setContentSize(80, 170)
  }

  /** He casts none on the ground: the pedestal stands there. */
  protected override createShadow() {
    const { x, y } = this._info.getPos()
    this._shadow = facade.displayFactory.newQVSprite()
    this._shadow.setPosition(x, -y + PEDESTAL_RISE)
    facade.resourceManager.loadImageTo(this._shadow, this._shadowPath)
    facade.layerManager.mapEffContainer.addChild(this._shadow, 0)
  }

  override dispose() {
    facade.ticker.removeTick(this.chatPopTick, this)
    if (this._shadow) facade.resourceManager.removeImageQuote(this._shadowPath, this._shadow)
    this._chatPopView.dispose()
    super.dispose()
  }
}
