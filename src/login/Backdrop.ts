import { facade, gameData } from '../core/roots'
import { PictureSet } from '../ui/common/PictureSet'
import { QVSprite } from '../ui/widgets/QVSprite'

/** The background behind all login screens, so that the window is not black while one replaces another. */
export class Backdrop {
  private readonly image = new QVSprite()
  private readonly pictures = new PictureSet()

  show() {
    this.pictures.show(this.image, facade.resPath.getPlatFromPath(gameData.sources, 'loginBg.png'))
    this.image.setPosition(gameData.winWidth / 2, gameData.winHeight / 2)
    if (!this.image.parent) facade.layerManager.fixPanelContainer.addChild(this.image, -1)
  }

  hide() {
    this.image.removeFromParent()
    this.pictures.dispose()
  }
}
