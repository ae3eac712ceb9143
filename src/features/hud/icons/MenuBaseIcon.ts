import { facade } from '../../../core/roots'
import { overlap, type Point, type Rect } from '../../../engine/geometry'
import type { Node } from '../../../engine/Node'
import { Belongings, type Disposable } from '../../../ui/widgets/Belongings'
import { QVSprite } from '../../../ui/widgets/QVSprite'

/** Half of what a finger can hit, whatever the picture's size. */
const REACH = 40
/** From its middle to its edges, and down to the end of a badge. */
const SIDE = 36
const DEPTH = 48
const DOT_PLACE: Readonly<Point> = { x: 25, y: 25 }

/** Above the icon's picture. */
export const Order = { board: 1, text: 5, above: 6 } as const

interface Part {
  node: Node & Disposable
  x: number
  y: number
}

/**
 * An icon of the menu. It is no node: its pictures stand in containers that all icons share, so that moving and hiding
 * one rebuilds nothing. The menu tells it of touches.
 */
export class MenuBaseIcon {
  /** Where it stands in a row that is sorted. */
  index = 0
  /** Keeps its place in the row, and is not drawn. */
  isBarred = false
  isDisposed = false
  protected readonly belongings = new Belongings(this)
  protected readonly picture = new QVSprite()
  private readonly parts: Part[] = []
  private readonly place: Point = { x: 0, y: 0 }
  private dot: QVSprite | null = null
  private isShown = true
  private isVisible = true
  private isCovered = false
  private callback: (() => unknown) | null = null

  /** The path is the name of a frame, or of a picture file in "outPic/". */
  constructor(path: string) {
    const { mainMenuContainer, mainMenuBgContainer } = facade.layerManager
    const isFile = path.startsWith('outPic/')
    this.attach(this.picture, isFile ? mainMenuBgContainer : mainMenuContainer, 0)
    this.changeImage(path)
  }

  setCallback(callback: () => unknown) {
    this.callback = callback
  }

  doClick() {
    this.callback?.()
  }

  changeImage(path: string) {
    if (path.startsWith('outPic/')) this.belongings.showPicture(this.picture, path)
    else this.picture.setFrame(path)
  }

  /** Something waits for the player behind it. */
  setShowPop(value: boolean) {
    if (value === (this.dot !== null)) return
    if (this.dot) {
      this.dot = this.detach(this.dot)
      return
    }
    this.dot = new QVSprite()
    this.dot.setFrame('icon/ui_numTipIcon.png')
    this.attach(this.dot, facade.layerManager.mainMenuContainer, Order.text, DOT_PLACE)
  }

  get hasPop() {
    return this.dot !== null
  }

  // ---- place

  /** Of its middle. */
  get x() {
    return this.place.x
  }

  get y() {
    return this.place.y
  }

  move(x: number, y: number) {
    if (x === this.place.x && y === this.place.y) return
    this.place.x = x
    this.place.y = y
    this.resetPos()
  }

  moveX(x: number) {
    this.move(x, this.place.y)
  }

  resetPos() {
    for (const { node, x, y } of this.parts) node.setPosition(this.place.x + x, this.place.y + y)
  }

  isMouseOver({ x, y }: Readonly<Point>) {
    if (!this.isDrawn || !this.getIsOpen()) return false
    return Math.abs(x - this.place.x) <= REACH && Math.abs(y - this.place.y) <= REACH
  }

  /** It gives way under a finger. */
  showPress(value: boolean) {
    if (!this.isDisposed) this.picture.isPressed = value
  }

  // ---- what can be seen

  /** Something lies on it, from behind which it would look out. */
  hideBelow(covers: readonly Rect[]) {
    const { x, y } = this.place
    const box = { x: x - SIDE, y: y - DEPTH, width: 2 * SIDE, height: SIDE + DEPTH }
    const isCovered = covers.some(cover => overlap(box, cover))
    if (isCovered === this.isCovered) return
    this.isCovered = isCovered
    this.updateParts()
  }

  /** Whether it is there at all; without it, it takes no place in its row either. */
  setVisible(value: boolean) {
    this.isVisible = value
    this.updateParts()
  }

  getVisible() {
    return this.isVisible
  }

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

  // ---- its pictures

  /** They come and go with the icon, and stand beside its middle. */
  protected attach<T extends Node & Disposable>(
    node: T,
    layer: Node,
    order: number,
    { x, y }: Readonly<Point> = { x: 0, y: 0 },
  ) {
    this.parts.push({ node, x, y })
    layer.addChild(node, order)
    node.setPosition(this.place.x + x, this.place.y + y)
    node.visible = this.isDrawn
    return this.belongings.own(node)
  }

  protected detach(node: (Node & Disposable) | null) {
    const index = this.parts.findIndex(part => part.node === node)
    if (index >= 0) this.parts.splice(index, 1)
    return this.belongings.drop(node)
  }

  protected shift(node: Node, x: number, y: number) {
    const part = this.parts.find(part => part.node === node)
    if (part) Object.assign(part, { x, y })
    this.resetPos()
  }

  protected get isDrawn() {
    return this.isShown && this.isVisible && !this.isCovered
  }

  protected updateParts() {
    for (const { node } of this.parts) node.visible = this.isDrawn
  }
}
