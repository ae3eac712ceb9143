import type { Node } from '../../engine/Node'

/**
 * The base of objects that consist of several sprites without a node of their own, but are moved, faded, scaled and
 * ordered as one. This class stores the values, and subclasses apply them to the sprites.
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

  /** From 0 to 255. */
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

  /** Without `sy`, or with 0, both scales are `sx`. */
  setScale(sx: number, sy?: number) {
    const y = sy || sx
    if (sx === this.scaleX && y === this.scaleY) return
    this.scaleX = sx
    this.scaleY = y
    this.updateScale()
  }

  // ---- hooks for subclasses

  show() {}
  hide() {}
  protected updateZIndex() {}
  protected setToPos() {}
  protected updateAlpha() {}
  protected updateScale() {}
}
