import type { Node } from '../../engine/Node'

/**
 * The base of what is drawn as several sprites in somebody else's node but moved, faded, scaled and ordered as one
 * thing. It keeps the values; a subclass applies them to its sprites in the hooks.
 */
export class BaseContainer {
  protected container: Node | null = null
  protected orderIndex = 1
  private posX = 0
  private posY = 0
  private alpha = 255
  private scaleX = 1
  private scaleY = 1

  setZIndex(value: number) {
    if (value === this.orderIndex) return
    this.orderIndex = value
    this.updateZIndex()
  }

  getPosX() {
    return this.posX
  }

  getPosY() {
    return this.posY
  }

  move(x: number, y: number) {
    if (x === this.posX && y === this.posY) return
    this.posX = x
    this.posY = y
    this.setToPos()
  }

  /** 0 to 255. */
  getAlpha() {
    return this.alpha
  }

  setAlpha(value: number) {
    if (value === this.alpha) return
    this.alpha = value
    this.updateAlpha()
  }

  getScaleX() {
    return this.scaleX
  }

  getScaleY() {
    return this.scaleY
  }

  /** A y scale of 0 counts as not given: both are then the same. */
  setScale(sx: number, sy?: number) {
    const y = sy || sx
    if (sx === this.scaleX && y === this.scaleY) return
    this.scaleX = sx
    this.scaleY = y
    this.updateScale()
  }

  // ---- hooks

  show() {}
  hide() {}
  protected updateZIndex() {}
  protected setToPos() {}
  protected updateAlpha() {}
  protected updateScale() {}
}
