import { facade, gameData } from '../../core/roots'
import { Node } from '../../engine/Node'
import { Sprite } from '../../engine/Sprite'
import type { BatchEffect } from '../../render/BatchEffect'

// Values of `TitleTemplateInfo.resouceType`
const PICTURE_TYPE = 1
const EFFECT_TYPE = 2

/** Shows a title as a picture or as an animated effect, inside the given node. */
export class TitleShowView {
  /** The parent of the picture or effect, so that both are moved and hidden in the same way. */
  private readonly holder = new Node()
  private titleId: number | null = null
  private picture: Sprite | null = null
  private imgPath = ''
  private effect: BatchEffect | null = null
  private opacity = 255

  constructor(
    id: number,
    private readonly container: Node,
  ) {
    this.holder.retain()
    container.addChild(this.holder)
    this.setTitileId(id)
  }

  /** If the title table does not know the title, the previous one stays visible. */
  setTitileId(id: number) {
    if (id === this.titleId) return
    this.titleId = id
    const template = gameData.allTemplates.titleTemplateList.getTitle(id)
    if (!template) return
    const { resouceType, picPath } = template
    if (resouceType === PICTURE_TYPE) this.showPicture(facade.resPath.getTilteImgPath(picPath))
    if (resouceType === EFFECT_TYPE) this.showEffect(Number.parseInt(picPath, 10))
  }

  move(x: number, y: number) {
    this.holder.setPosition(x, y)
  }

  show() {
    if (!this.holder.parent) this.container.addChild(this.holder)
  }

  hide() {
    this.holder.removeFromParent()
  }

  setOpacity(value: number) {
    this.opacity = value
    if (this.picture) this.picture.opacity = value
    this.applyEffectOpacity()
  }

  dispose() {
    this.removePicture()
    this.removeEffect()
    facade.displayFactory.release(this.holder)
  }

  private showPicture(path: string) {
    this.removeEffect()
    const picture = this.picture ?? this.makePicture()
    if (this.imgPath) facade.resourceManager.removeImageQuote(this.imgPath, picture)
    this.imgPath = path
    facade.resourceManager.loadImageTo(picture, path)
  }

  private makePicture() {
    const picture = new Sprite()
    picture.retain()
    picture.opacity = this.opacity
    this.holder.addChild(picture)
    this.picture = picture
    return picture
  }

  private showEffect(effectId: number) {
    this.removePicture()
    this.removeEffect()
    this.effect = facade.effectManager.create(effectId, false, null, false)
    this.effect?.addTo(this.holder)
    this.effect?.play()
    this.applyEffectOpacity()
  }

  /** An effect has no sprite before its first frame is loaded. Until then, this method is called again on each tick. */
  private applyEffectOpacity() {
    if (this.effect && !this.effect.sp) {
      facade.ticker.addTick(this.applyEffectOpacity, this)
      return
    }
    facade.ticker.removeTick(this.applyEffectOpacity, this)
    this.effect?.setAlpha(this.opacity)
  }

  private removePicture() {
    if (!this.picture) return
    facade.resourceManager.removeImageQuote(this.imgPath, this.picture)
    facade.displayFactory.release(this.picture)
    this.picture = null
    this.imgPath = ''
  }

  private removeEffect() {
    facade.ticker.removeTick(this.applyEffectOpacity, this)
    this.effect?.dispose()
    this.effect = null
  }
}
