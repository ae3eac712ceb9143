import { facade } from '../../core/roots'
import { getText } from '../../data/getText'
import type { SceneController } from '../map/SceneController'
import type { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import { ChatPopView } from './ChatPopView'
import { ScenePlayerView } from './ScenePlayerView'

/** From the statue's position to the middle of the pedestal's picture. */
const PEDESTAL_OFFSET_Y = 38
/** The speech bubble stands beside the king's title. */
const BUBBLE_X = 170
const BUBBLE_Y = 245
const TICKS_PER_SPEECH = 900
const SPEECH_COUNT = 6

/** The statue of the city's king (城主), which says something now and then. */
export class SceneChenZhu extends ScenePlayerView {
  protected override readonly pedestalHeight = 68
  private readonly _shadowPath = facade.resPath.getUIPath('outPic/cityKing_bg.png')
  private readonly _chatPopView = new ChatPopView(this, BUBBLE_X, BUBBLE_Y)
  private _popTime = 0

  override initView(info: ScenePlayerInfo, controller: SceneController) {
    super.initView(info, controller)
    facade.ticker.addTick(this.chatPopTick, this)
  }

  chatPopTick() {
    if (++this._popTime < TICKS_PER_SPEECH) return
    this._popTime = 0
    const speechIndex = Math.floor(Math.random() * SPEECH_COUNT)
    this._chatPopView.show(getText(`CityKingChatPop.text${speechIndex}`))
  }

  protected override updateContentSize() {
    this.setContentSize(80, 170)
  }

  /** Shows the pedestal instead of a shadow. */
  protected override createShadow() {
    const { x, y } = this._info.getPos()
    this._shadow = facade.displayFactory.newQVSprite()
    this._shadow.setPosition(x, -y + PEDESTAL_OFFSET_Y)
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
