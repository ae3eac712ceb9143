import { Container } from 'pixi.js'
import { type Action, runAction, stopActions } from './actions'
import type { Color, Point, Rect, Size } from './geometry'
import { report } from './report'

/** A two-dimensional transform: x' = a x + c y + tx, y' = b x + d y + ty. */
export interface Transform {
  a: number
  b: number
  c: number
  d: number
  tx: number
  ty: number
}

/** Larger than any insertion index, so that siblings are sorted by z-order first. */
const Z_ORDER_FACTOR = 2 ** 32
const RADIANS_PER_DEGREE = Math.PI / 180
const WHITE: Readonly<Color> = { r: 255, g: 255, b: 255 }
const PRESSED_TINT = 0xb0b0b0
const NO_TINT = 0xffffff

let insertionCount = 0
let totalReferenceCount = 0

/** The references (`retain`) to all nodes together. If the number keeps growing, somebody forgets to `release`. */
export function countReferences() {
  return totalReferenceCount
}

/**
 * A node of the scene tree, with y upwards. The positions of its children count from the lower left corner of its
 * content box, wherever its anchor lies.
 */
export class Node {
  name = ''
  tag = -1
  parent: Node | null = null

  /** The renderer's object for this node, used only by the engine. */
  readonly view: Container

  private readonly childList: Node[] = []
  private areChildrenUnsorted = false
  private insertionIndex = 0
  private zValue = 0
  private references = 0
  private boxWidth = 0
  private boxHeight = 0
  private anchor: Readonly<Point>
  private alpha = 255
  private tint: Readonly<Color> = WHITE

  constructor(view: Container = new Container(), anchor: Readonly<Point> = { x: 0, y: 0 }) {
    this.view = view
    this.anchor = anchor
    // Pictures may have children, too, such as a badge on an icon.
    ;(view as { allowChildren?: boolean }).allowChildren = true
    view.sortableChildren = true
  }

  // ---- position and look

  get x() {
    return this.view.position.x
  }
  set x(value: number) {
    this.view.position.x = value
  }

  get y() {
    return this.view.position.y
  }
  set y(value: number) {
    this.view.position.y = value
  }

  setPosition(x: number, y: number) {
    this.view.position.set(x, y)
  }

  getPosition(): Point {
    return { x: this.x, y: this.y }
  }

  get scaleX() {
    return this.view.scale.x
  }
  set scaleX(value: number) {
    this.view.scale.x = value
  }

  get scaleY() {
    return this.view.scale.y
  }
  set scaleY(value: number) {
    this.view.scale.y = value
  }

  setScale(x: number, y = x) {
    this.view.scale.set(x, y)
  }

  /** In degrees, clockwise. */
  get rotation() {
    return -this.view.angle || 0
  }
  set rotation(degrees: number) {
    this.view.angle = -degrees
  }

  get visible() {
    return this.view.visible
  }
  set visible(value: boolean) {
    this.view.visible = value
  }

  /** 0 to 255. Children do not inherit it. */
  get opacity() {
    return this.alpha
  }
  set opacity(value: number) {
    const alpha = Math.min(255, Math.max(0, value))
    if (alpha === this.alpha) return
    this.alpha = alpha
    this.onColorChange()
  }

  /** Tints this node's own picture, but not its children. */
  get color(): Readonly<Color> {
    return this.tint
  }
  set color(value: Readonly<Color>) {
    this.tint = value
    this.onColorChange()
  }

  /** A pressed node is drawn darker, with all its descendants. Its `color` does not change. */
  get isPressed() {
    return this.view.tint !== NO_TINT
  }
  set isPressed(value: boolean) {
    this.view.tint = value ? PRESSED_TINT : NO_TINT
  }

  get width() {
    return this.boxWidth
  }

  get height() {
    return this.boxHeight
  }

  getContentSize(): Size {
    return { width: this.width, height: this.height }
  }

  setContentSize(width: number, height: number) {
    this.boxWidth = width
    this.boxHeight = height
    this.updatePivot()
  }

  /** The point of the content box that lies at the node's position, as fractions of width and height. */
  get anchorPoint(): Readonly<Point> {
    return this.anchor
  }

  setAnchorPoint(x: number, y: number) {
    this.anchor = { x, y }
    this.updatePivot()
  }

  // ---- parent and children

  /** Siblings with a higher z-order are drawn later. Equal ones are drawn in the order in which they were added. */
  get zOrder() {
    return this.zValue
  }
  set zOrder(value: number) {
    if (value === this.zValue) return
    this.zValue = value
    this.updateDrawOrder()
  }

  /** In the order in which they are drawn. */
  get children(): readonly Node[] {
    if (this.areChildrenUnsorted) {
      this.areChildrenUnsorted = false
      this.childList.sort(
        (one, other) => one.zValue - other.zValue || one.insertionIndex - other.insertionIndex,
      )
    }
    return this.childList
  }

  /**
   * Removes the child from its former parent, but its actions go on. Without a `zOrder` the child keeps its own, and
   * the `tag` is ignored.
   */
  addChild(child: Node, zOrder?: number, tag?: number) {
    if (!child) {
      report('addChild方法，子对象为空')
      return
    }
    if (child === this || child.isAncestorOf(this)) {
      report(`addChild: ${child.name || 'a node'} would stand in itself`)
      return
    }
    child.removeFromParent(false)
    if (zOrder !== undefined) {
      child.zValue = zOrder
      child.tag = tag ?? child.tag
    }
    child.parent = this
    child.insertionIndex = ++insertionCount
    this.childList.push(child)
    child.updateDrawOrder()
    this.view.addChild(child.view)
  }

  /** With `cleanUp`, the actions of the child and its descendants end. */
  removeChild(child: Node, cleanUp = true) {
    const index = this.childList.indexOf(child)
    if (index < 0) return
    this.childList.splice(index, 1)
    child.parent = null
    this.view.removeChild(child.view)
    if (cleanUp) child.stopAllActions(true)
  }

  removeFromParent(cleanUp = true) {
    this.parent?.removeChild(this, cleanUp)
  }

  getChildByName<T extends Node = Node>(name: string): T | null {
    return (this.children.find(child => child.name === name) as T | undefined) ?? null
  }

  private isAncestorOf(other: Node) {
    for (let node = other.parent; node; node = node.parent) if (node === this) return true
    return false
  }

  /** The topmost ancestor, or this node itself if it has no parent. */
  getRoot(): Node {
    let node: Node = this
    while (node.parent) node = node.parent
    return node
  }

  /** Whether this node and all its ancestors are visible. */
  isShown() {
    for (let node: Node | null = this; node; node = node.parent) if (!node.visible) return false
    return true
  }

  /**
   * Gives this subtree a render group of its own: changes in it no longer make the renderer go through the rest of the
   * scene. Worth its cost for a few large layers, not for single panels.
   */
  enableRenderGroup() {
    this.view.enableRenderGroup()
  }

  // ---- references

  /** Adds a reference to this node. Each caller must `release` it later. */
  retain() {
    this.references++
    totalReferenceCount++
  }

  /** Gives a reference back. With the last one the node leaves the scene for good. */
  release() {
    if (this.references === 0) return
    this.references--
    totalReferenceCount--
    if (this.references > 0) return
    this.removeFromParent()
    for (const child of [...this.childList]) this.removeChild(child)
    this.onReleased()
  }

  get referenceCount() {
    return this.references
  }

  // ---- actions

  runAction(action: Action) {
    runAction(this, action)
  }

  stopAllActions(withChildren = false) {
    stopActions(this)
    if (withChildren) for (const child of this.childList) child.stopAllActions(true)
  }

  // ---- coordinates

  /** The transform from this node's content box to the scene. */
  getSceneTransform(): Transform {
    const result = this.getLocalTransform()
    for (let node = this.parent; node; node = node.parent) prepend(result, node.getLocalTransform())
    return result
  }

  /** Converts a point of the content box to scene coordinates. */
  toScene(point: Readonly<Point>): Point {
    const { a, b, c, d, tx, ty } = this.getSceneTransform()
    return { x: a * point.x + c * point.y + tx, y: b * point.x + d * point.y + ty }
  }

  /** Converts a point of the scene to the coordinates of the content box. */
  fromScene(point: Readonly<Point>): Point {
    const { a, b, c, d, tx, ty } = this.getSceneTransform()
    const determinant = a * d - b * c
    // A node with a scale of 0 is only a point.
    if (determinant === 0) return { x: 0, y: 0 }
    const x = point.x - tx
    const y = point.y - ty
    return { x: (d * x - c * y) / determinant, y: (a * y - b * x) / determinant }
  }

  /** Whether this point of the scene lies in the content box, and no ancestor is invisible or clips it off there. */
  isVisibleAt(point: Readonly<Point>) {
    const { x, y } = this.fromScene(point)
    if (x < 0 || y < 0 || x > this.width || y > this.height) return false
    for (let node: Node | null = this; node; node = node.parent) {
      if (!node.visible || !node.showsChildrenAt(point)) return false
    }
    return true
  }

  /** The content box in the coordinates of the parent. Ignores rotation. */
  getBoundingBox(): Rect {
    const width = this.width * this.scaleX
    const height = this.height * this.scaleY
    return makeRect(this.x - width * this.anchor.x, this.y - height * this.anchor.y, width, height)
  }

  /** The content box in scene coordinates, or a box of another size at the same origin. Ignores rotation. */
  getSceneBox(size: Readonly<Size> = this): Rect {
    const { a: scaleX, d: scaleY, tx, ty } = this.getSceneTransform()
    return makeRect(tx, ty, size.width * scaleX, size.height * scaleY)
  }

  private getLocalTransform(): Transform {
    const angle = -this.rotation * RADIANS_PER_DEGREE
    const cos = Math.cos(angle)
    const sin = Math.sin(angle)
    const a = cos * this.scaleX
    const b = sin * this.scaleX
    const c = -sin * this.scaleY
    const d = cos * this.scaleY
    const left = this.width * this.anchor.x
    const bottom = this.height * this.anchor.y
    return { a, b, c, d, tx: this.x - a * left - c * bottom, ty: this.y - b * left - d * bottom }
  }

  // ---- for subclasses

  /** Whether the children are visible at this point of the scene, or clipped off. */
  protected showsChildrenAt(_point: Readonly<Point>) {
    return true
  }

  /** Called when `color` or `opacity` change, to update what is drawn. */
  protected onColorChange() {}

  /** Called after the last `release`, to free what belongs to this node alone. */
  protected onReleased() {}

  protected updatePivot() {
    this.view.pivot.set(this.width * this.anchor.x, this.height * this.anchor.y)
  }

  private updateDrawOrder() {
    this.view.zIndex = this.zValue * Z_ORDER_FACTOR + this.insertionIndex
    if (this.parent) this.parent.areChildrenUnsorted = true
  }
}

/** Width and height of a mirrored node are negative. The result always starts at the lower left corner. */
function makeRect(x: number, y: number, width: number, height: number): Rect {
  return {
    x: Math.min(x, x + width),
    y: Math.min(y, y + height),
    width: Math.abs(width),
    height: Math.abs(height),
  }
}

/** Changes `result` to the transform that applies `result` first and `outer` second. */
function prepend(result: Transform, outer: Transform) {
  const { a, b, c, d, tx, ty } = result
  result.a = outer.a * a + outer.c * b
  result.b = outer.b * a + outer.d * b
  result.c = outer.a * c + outer.c * d
  result.d = outer.b * c + outer.d * d
  result.tx = outer.a * tx + outer.c * ty + outer.tx
  result.ty = outer.b * tx + outer.d * ty + outer.ty
}
