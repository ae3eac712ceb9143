import { LoadPriority } from '../core/LoadPriority'
import { facade, gameData } from '../core/roots'
import { pickOne } from '../data/pickOne'
import { TopLayerOrder } from '../ui/layers/TopLayerOrder'
import { QVImageView } from '../ui/widgets/QVImageView'
import { QVLabel } from '../ui/widgets/QVLabel'
import { QVNode } from '../ui/widgets/QVNode'
import { QVProgressBar } from '../ui/widgets/QVProgressBar'
import { QVSprite } from '../ui/widgets/QVSprite'

const ADVERT_COUNT = 5

// Position and length of the loading bar in the layout.
const BAR_LEFT = 160
const BAR_LENGTH = 872

/** Covers the window while a map loads. Shows a picture, a hint for the player and the progress. */
export class LoadingPanel extends QVNode {
  private readonly _tipsLabel = this.find('tipsLabel', QVLabel)
  private readonly _loadingBar = this.find('loadingBar', QVProgressBar)
  private readonly _barRight = this.find('barRight', QVSprite)
  private readonly _maskBg = this.find('maskBg', QVImageView)

  /** The number of the next picture. */
  private _currentIndex = 1
  private _percent = 0

  constructor() {
    super('loadingPanel.ExportJson')
    const background = facade.resPath.getUIPath('outPic/loadingBg.png')
    // Keeps the picture ready. Otherwise the panel would open black if the player has been on a map for long.
    const keepReady = () => facade.displayFactory.textureCache.keepDecoded(background)
    this.showPicture('bg', background, keepReady)
    this.showPicture('logo', facade.resPath.getPlatFromPath(gameData.sources, 'logo.png'))
    this._maskBg.setContentSize(gameData.winWidth, gameData.winHeight)
    this._maskBg.blockTouches()
    this.loadNextAdvert(LoadPriority.now)
  }

  /** Does nothing if the panel is already open: both the login and the first map open it. */
  show() {
    if (this.parent) return
    const { winWidth, winHeight } = gameData
    facade.layerManager.topLayer.addChild(this, TopLayerOrder.mapCover)
    this._tipsLabel.text = pickOne(facade.descriptTable.getDescript('loading_descript').split('##')) ?? ''
    this.setPosition((winWidth - this.width) / 2, (winHeight - this.height) / 2)
    facade.layerManager.hideBack(this)
  }

  hide() {
    if (!this.parent) return
    this.removeFromParent()
    this.loadNextAdvert(LoadPriority.later)
    facade.layerManager.showBack(this)
  }

  /** Called while the panel is hidden, so that the next picture is loaded when it opens. */
  private loadNextAdvert(priority: LoadPriority) {
    this.showPicture('img', `outPic/advertImg_${this._currentIndex}.png`, undefined, priority)
    this._currentIndex = (this._currentIndex % ADVERT_COUNT) + 1
  }

  /** Takes the progress from 0 to 100. */
  setValue(percent: number) {
    this._percent = percent
    this._loadingBar.setPercent(percent)
    this._barRight.x = BAR_LEFT + (BAR_LENGTH * percent) / 100
  }

  getPercent() {
    return this._percent
  }
}
