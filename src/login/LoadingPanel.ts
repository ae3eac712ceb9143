import { LoadOrder } from '../core/LoadOrder'
import { facade, gameData } from '../core/roots'
import { pickOne } from '../data/pickOne'
import { QVImageView } from '../ui/widgets/QVImageView'
import { QVLabel } from '../ui/widgets/QVLabel'
import { QVNode } from '../ui/widgets/QVNode'
import { QVProgressBar } from '../ui/widgets/QVProgressBar'
import { QVSprite } from '../ui/widgets/QVSprite'

/** Above everything else of the top layer. */
const ORDER = 1000
const ADVERT_COUNT = 5

/** Where the bar begins, and how far it reaches. */
const BAR_LEFT = 160
const BAR_LENGTH = 872

/** Covers the window while a map loads: a picture, a piece of advice and how far it is. */
export class LoadingPanel extends QVNode {
  private readonly _tipsLabel = this.find('tipsLabel', QVLabel)
  private readonly _loadingBar = this.find('loadingBar', QVProgressBar)
  private readonly _barRight = this.find('barRight', QVSprite)
  private readonly _maskBg = this.find('maskBg', QVImageView)

  /** The picture that comes next. */
  private _currentIndex = 1
  private _percent = 0

  constructor() {
    super('loadingPanel.ExportJson')
    const background = facade.resPath.getUIPath('outPic/loadingBg.png')
    // However long the player stays on a map: without it he would look into the dark when he leaves.
    const keepReady = () => facade.displayFactory.textureCache.wake(background)
    this.showPicture('bg', background, keepReady)
    this.showPicture('logo', facade.resPath.getPlatFromPath(gameData.sources, 'logo.png'))
    this._maskBg.setContentSize(gameData.winWidth, gameData.winHeight)
    // Its listener keeps the fingers from the scene.
    this._maskBg.blockTouches()
    this.bringAdvert(LoadOrder.now)
  }

  /** From the login into the first map is one wait, though both ask for it. */
  show() {
    if (this.parent) return
    const { winWidth, winHeight } = gameData
    facade.layerManager.topLayer.addChild(this, ORDER)
    this._tipsLabel.text = pickOne(facade.descriptTable.getDescript('loading_descript').split('##')) ?? ''
    this.setPosition((winWidth - this.width) / 2, (winHeight - this.height) / 2)
    facade.layerManager.hideBack(this)
  }

  hide() {
    if (!this.parent) return
    this.removeFromParent()
    this.bringAdvert(LoadOrder.later)
    facade.layerManager.showBack(this)
  }

  /** While nobody sees the panel, so that the next wait begins with its own picture. */
  private bringAdvert(order: LoadOrder) {
    this.showPicture('img', `outPic/advertImg_${this._currentIndex}.png`, undefined, order)
    this._currentIndex = (this._currentIndex % ADVERT_COUNT) + 1
  }

  /** 0 to 100. */
  setValue(percent: number) {
    this._percent = percent
    this._loadingBar.setPercent(percent)
    this._barRight.x = BAR_LEFT + (BAR_LENGTH * percent) / 100
  }

  getPercent() {
    return this._percent
  }
}
