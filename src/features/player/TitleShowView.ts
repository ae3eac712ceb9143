import { facade, gameData } from '../../core/roots'
import { Node } from '../../engine/Node'
import { Sprite } from '../../engine/Sprite'
import type { BatchEffect } from '../../render/BatchEffect'

/** `TitleTemplateInfo.resouceType` */
const PICTURE = 1
const EFFECT = 2

/** Shows a title, as a picture or as an effect, in the node that it is given. */
export class TitleShowView {
  /** Carries either, so that both are placed and hidden in the same way. */
  private readonly stand = new Node()
  private titleId: number | null = null
  private picture: Sprite | null = null
  private imgPath = ''
  private effect: BatchEffect | null = null
  private opacity = 255

  constructor(
    id: number,
    private readonly container: Node,
  ) {
    this.stand.retain()
    container.addChild(this.stand)
    this.setTitileId(id)
  }

  /** A title that nobody knows leaves the former one on show. */
  setTitileId(id: number) {
    if (id === this.titleId) return
    this.titleId = id
    const template = gameData.allTemplates.titleTemplateList.getTitle(id)
    if (template?.resouceType === PICTURE) this.showPicture(facade.resPath.getTilteImgPath(template.picPath))
    if (template?.resouceType === EFFECT) this.showEffect(Number.parseInt(template.picPath, 10))
  }

  move(x: number, y: number) {
    this.stand.setPosition(x, y)
  }

  show() {
    if (!this.stand.parent) this.container.addChild(this.stand)
  }

  hide() {
    this.stand.removeFromParent()
  }

  setOpacity(value: number) {
    this.opacity = value
    if (this.picture) this.picture.opacity = value
    this.fadeEffect()
  }

  dispose() {
    this.dropPicture()
    this.dropEffect()
    facade.displayFactory.release(this.stand)
  }

  private showPicture(path: string) {
    this.dropEffect()
    const picture = this.picture ?? this.makePicture()
    if (this.imgPath) facade.resourceManager.removeImageQuote(this.imgPath, picture)
    this.imgPath = path
    facade.resourceManager.loadImageTo(picture, path)
  }

  private makePicture() {
    const picture = new Sprite()
    picture.retain()
    picture.opacity = this.opacity
    this.stand.addChild(picture)
    this.picture = picture
    return picture
  }

  private showEffect(effectId: number) {
    this.dropPicture()
    this.dropEffect()
    this.effect = facade.effectManager.create(effectId, false, null, false)
    this.effect?.addTo(this.stand)
    this.effect?.play()
    this.fadeEffect()
  }

  /** An effect has nothing to fade before its first frame. */
  private fadeEffect() {
    if (this.effect && !this.effect.sp) {
      facade.ticker.addTick(this.fadeEffect, this)
      return
    }
    facade.ticker.removeTick(this.fadeEffect, this)
    this.effect?.setAlpha(this.opacity)
  }

  private dropPicture() {
    if (!this.picture) return
    facade.resourceManager.removeImageQuote(this.imgPath, this.picture)
    facade.displayFactory.release(this.picture)
    this.picture = null
    this.imgPath = ''
  }

  private dropEffect() {
    facade.ticker.removeTick(this.fadeEffect, this)
    this.effect?.dispose()
    this.effect = null
  }
}
