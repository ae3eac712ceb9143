import { facade } from '../../../core/roots'
import { overlap, type Point, type Rect } from '../../../engine/geometry'
import type { Node } from '../../../engine/Node'
import { Belongings, type Disposable } from '../../../ui/widgets/Belongings'
import { QVSprite } from '../../../ui/widgets/QVSprite'

/** Half the width and height of the area that takes touches, whatever the size of the picture. */
const HALF_TOUCH_SIZE = 40
/** Distance from the icon's centre to its left, right and upper edge. */
const HALF_SIZE = 36
/** Distance from the icon's centre to the lower edge of its badge. */
const HEIGHT_BELOW_CENTER = 48
/** Position of the red dot, measured from the icon's centre. */
export const RED_DOT_OFFSET: Readonly<Point> = { x: 25, y: 25 }

/** Z-orders of the parts above the icon's picture. */
export const IconZOrder = { board: 1, text: 5, above: 6 } as const

/** A picture or text of the icon, with its offset from the icon's centre. */
interface Part {
  node: Node & Disposable
  x: number
  y: number
}

/**
 * An icon of the menu. It is not a node: its pictures are in containers that all icons share, so that moving or hiding
 * an icon does not rebuild the scene. Touches reach the icon through `MenuTouch`.
 */
export class MenuBaseIcon {
  /** Position among the other icons of a sorted row. */
  index = 0
  /** The icon is not drawn, but the row leaves its place empty. */
  isPlaceholder = false
  isDisposed = false
  protected readonly belongings = new Belongings(this)
  protected readonly picture = new QVSprite()
  private readonly parts: Part[] = []
  private readonly position: Point = { x: 0, y: 0 }
  private redDot: QVSprite | null = null
  /** False while the icon's row or the whole menu is hidden. */
  private isShown = true
  /** False while the icon is not available to the player. */
  private isAvailable = true
  /** True while a panel overlaps the icon. */
  private isCovered = false
  private callback: (() => unknown) | null = null

  constructor(path: string) {
    const { mainMenuContainer, mainMenuBgContainer } = facade.layerManager
    this.addPart(this.picture, isPictureFile(path) ? mainMenuBgContainer : mainMenuContainer, 0)
    this.changeImage(path)
  }

  setCallback(callback: () => unknown) {
    this.callback = callback
  }

  doClick() {
    this.callback?.()
  }

  changeImage(path: string) {
    if (isPictureFile(path)) this.belongings.showPicture(this.picture, path)
    else this.picture.setFrame(path)
  }

  /** Shows or hides the red dot. */
  setShowPop(value: boolean) {
    if (value === this.hasRedDot) return
    this.redDot = value ? this.addRedDot() : this.removePart(this.redDot)
  }

  get hasRedDot() {
    return this.redDot !== null
  }

  private addRedDot() {
    const redDot = new QVSprite()
    redDot.setFrame('icon/ui_numTipIcon.png')
    return this.addPart(redDot, facade.layerManager.mainMenuContainer, IconZOrder.text, RED_DOT_OFFSET)
  }

  // ---- position of the icon's centre

  get x() {
    return this.position.x
  }

  get y() {
    return this.position.y
  }

  move(x: number, y: number) {
    if (x === this.position.x && y === this.position.y) return
    this.position.x = x
    this.position.y = y
    this.resetPos()
  }

  moveX(x: number) {
    this.move(x, this.position.y)
  }

  /** Moves all parts to their places around the icon's centre. */
  resetPos() {
    for (const { node, x, y } of this.parts) node.setPosition(this.position.x + x, this.position.y + y)
  }

  isMouseOver({ x, y }: Readonly<Point>) {
    if (!this.isOnScreen || !this.getIsOpen()) return false
    const distanceX = Math.abs(x - this.position.x)
    const distanceY = Math.abs(y - this.position.y)
    return distanceX <= HALF_TOUCH_SIZE && distanceY <= HALF_TOUCH_SIZE
  }

  setPressed(value: boolean) {
    if (!this.isDisposed) this.picture.isPressed = value
  }

  // ---- visibility

  /** Hides the icon while one of the boxes overlaps it, so that it does not stick out from behind a panel. */
  hideIfCovered(coveredAreas: readonly Rect[]) {
    const { x, y } = this.position
    const box = {
      x: x - HALF_SIZE,
      y: y - HEIGHT_BELOW_CENTER,
      width: 2 * HALF_SIZE,
      height: HALF_SIZE + HEIGHT_BELOW_CENTER,
    }
    const isCovered = coveredAreas.some(area => overlap(box, area))
    if (isCovered === this.isCovered) return
    this.isCovered = isCovered
    this.updateParts()
  }

  /** An invisible icon also takes no place in its row. */
  setVisible(value: boolean) {
    this.isAvailable = value
    this.updateParts()
  }

  getVisible() {
    return this.isAvailable
  }

  /** Whether the player may press the icon. `MenuIcon` can be locked. */
  getIsOpen() {
    return true
  }

  showIcon() {
    this.isShown = true
    this.updateParts()
  }

  hideIcon() {
    this.isShown = false
    this.updateParts()
  }

  dispose() {
    this.isDisposed = true
    this.callback = null
    this.parts.length = 0
    this.belongings.dispose()
  }

  // ---- parts

  /** Adds a node that is moved, hidden and disposed with the icon. The offset is measured from the icon's centre. */
  protected addPart<T extends Node & Disposable>(
    node: T,
    layer: Node,
    order: number,
    offset: Readonly<Point> = { x: 0, y: 0 },
  ) {
    this.parts.push({ node, x: offset.x, y: offset.y })
    layer.addChild(node, order)
    node.setPosition(this.position.x + offset.x, this.position.y + offset.y)
    node.visible = this.isOnScreen
    return this.belongings.own(node)
  }

  protected removePart(node: (Node & Disposable) | null) {
    const index = this.parts.findIndex(part => part.node === node)
    if (index >= 0) this.parts.splice(index, 1)
    return this.belongings.drop(node)
  }

  protected movePart(node: Node, x: number, y: number) {
    const part = this.parts.find(part => part.node === node)
    if (part) Object.assign(part, { x, y })
    this.resetPos()
  }

  private get isOnScreen() {
    return this.isShown && this.isAvailable && !this.isCovered
  }

  private updateParts() {
    for (const { node } of this.parts) node.visible = this.isOnScreen
  }
}

/** Whether the path names a picture file. All other paths are frames of the texture atlas. */
function isPictureFile(path: string) {
  return path.startsWith('outPic/')
}
