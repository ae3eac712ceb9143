import { facade, gameData } from '../core/roots'
import { PictureSet } from '../ui/common/PictureSet'
import { QVSprite } from '../ui/widgets/QVSprite'

/** Lies behind all screens of the login, so that nobody looks into the dark between two of them. */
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
