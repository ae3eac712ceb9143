import { Container } from 'pixi.js'
import { type Action, runAction, stopActions } from './actions'
import type { Color, Point, Rect, Size } from './geometry'
import { report } from './report'

/** A plane transform: x' = a x + c y + tx, y' = b x + d y + ty. */
export interface Transform {
  a: number
  b: number
  c: number
  d: number
  tx: number
  ty: number
}

const ARRIVALS = 2 ** 32
const RADIANS = Math.PI / 180
const WHITE: Readonly<Color> = { r: 255, g: 255, b: 255 }
/** What is left of the light on something that a finger presses. */
const SHADE = 0xb0b0b0
const FULL_LIGHT = 0xffffff

let arrivals = 0
let holds = 0

/** How many holds all nodes carry together: what it grows by was never given back. */
export function countHolds() {
  return holds
}

/**
 * A place in the picture, with the nodes that stand in it. Origin at the lower left, y upwards; children are
 * placed from the lower left corner of the content box, wherever the anchor lies.
 */
export class Node {
  name = ''
  tag = -1
  parent: Node | null = null

  /** The renderer's side of this node; only the engine looks at it. */
  readonly view: Container

  private readonly childList: Node[] = []
  private unsorted = false
  private arrival = 0
  private zValue = 0
  private holdCount = 0
  private boxWidth = 0
  private boxHeight = 0
  private anchor: Readonly<Point>
  private alpha = 255
  private tint: Readonly<Color> = WHITE

  constructor(view: Container = new Container(), anchor: Readonly<Point> = { x: 0, y: 0 }) {
    this.view = view
    this.anchor = anchor
    // Pictures may carry other pictures: a badge on an icon.
    ;(view as { allowChildren?: boolean }).allowChildren = true
    view.sortableChildren = true
  }

  // ---- place and look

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

  /** 0 to 255, of this node alone: its children keep their own. */
  get opacity() {
    return this.alpha
  }
  set opacity(value: number) {
    const alpha = Math.min(255, Math.max(0, value))
    if (alpha === this.alpha) return
    this.alpha = alpha
    this.onColorChange()
  }

  /** Multiplies the colours of this node's own picture. */
  get color(): Readonly<Color> {
    return this.tint
  }
  set color(value: Readonly<Color>) {
    this.tint = value
    this.onColorChange()
  }

  /** Gives way under a finger: it is darker, with all that stands in it. Colours stay what they are. */
  get isPressed() {
    return this.view.tint !== FULL_LIGHT
  }
  set isPressed(value: boolean) {
    this.view.tint = value ? SHADE : FULL_LIGHT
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

  // ---- family

  /** Siblings are drawn by it, equal ones in the order in which they were added. */
  get zOrder() {
    return this.zValue
  }
  set zOrder(value: number) {
    if (value === this.zValue) return
    this.zValue = value
    this.updateDepth()
  }

  /** Bottom-most first. */
  get children(): readonly Node[] {
    if (this.unsorted) {
      this.unsorted = false
      this.childList.sort((one, other) => one.zValue - other.zValue || one.arrival - other.arrival)
    }
    return this.childList
  }

  /**
   * A child that stands elsewhere moves here, its actions running on. Without a z-order it keeps its own; a tag
   * counts only beside one.
   */
  addChild(child: Node, zOrder?: number, tag?: number) {
    if (!child) {
      report('addChild方法，子对象为空')
      return
    }
    if (child === this || child.isAbove(this)) {
      report(`addChild: ${child.name || 'a node'} would stand in itself`)
      return
    }
    child.removeFromParent(false)
    if (zOrder !== undefined) {
      child.zValue = zOrder
      child.tag = tag ?? child.tag
    }
    child.parent = this
    child.arrival = ++arrivals
    this.childList.push(child)
    child.updateDepth()
    this.view.addChild(child.view)
  }

  /** With clean-up the actions of the child and all below it end. */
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

  /** Whether this node or one above it is the other's parent. */
  private isAbove(other: Node) {
    for (let node = other.parent; node; node = node.parent) if (node === this) return true
    return false
  }

  /** The node at the top of the tree in which this one stands. */
  getRoot(): Node {
    let node: Node = this
    while (node.parent) node = node.parent
    return node
  }

  /** Whether this node and all above it are visible. */
  isShown() {
    for (let node: Node | null = this; node; node = node.parent) if (!node.visible) return false
    return true
  }

  /**
   * Gives what stands below a drawing list of its own, so that changes in here do not make the renderer go
   * through everything else again. For the few large layers, not for panels.
   */
  drawApart() {
    this.view.enableRenderGroup()
  }

  // ---- holds

  /** A held node outlives its parent; whoever takes a hold gives it back. */
  retain() {
    this.holdCount++
    holds++
  }

  /** With the last hold the node leaves the picture for good. */
  release() {
    if (this.holdCount === 0) return
    this.holdCount--
    holds--
    if (this.holdCount > 0) return
    this.removeFromParent()
    for (const child of [...this.childList]) this.removeChild(child)
    this.onGone()
  }

  get referenceCount() {
    return this.holdCount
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

  /** From this node's content box to the scene. */
  getSceneTransform(): Transform {
    const result = this.getLocalTransform()
    for (let node = this.parent; node; node = node.parent) prepend(result, node.getLocalTransform())
    return result
  }

  /** A point of the content box in scene coordinates. */
  toScene(point: Readonly<Point>): Point {
    const { a, b, c, d, tx, ty } = this.getSceneTransform()
    return { x: a * point.x + c * point.y + tx, y: b * point.x + d * point.y + ty }
  }

  /** A point of the scene as seen from the lower left corner of the content box. */
  fromScene(point: Readonly<Point>): Point {
    const { a, b, c, d, tx, ty } = this.getSceneTransform()
    const area = a * d - b * c
    if (area === 0) return { x: 0, y: 0 }
    const x = point.x - tx
    const y = point.y - ty
    return { x: (d * x - c * y) / area, y: (a * y - b * x) / area }
  }

  /** Whether the content box holds this point of the scene and nothing hides it there. */
  isSeenAt(point: Readonly<Point>) {
    const { x, y } = this.fromScene(point)
    if (x < 0 || y < 0 || x > this.width || y > this.height) return false
    for (let node: Node | null = this; node; node = node.parent) {
      if (!node.visible || !node.showsAt(point)) return false
    }
    return true
  }

  /** The content box in the coordinates of the parent, without rotation. */
  getBoundingBox(): Rect {
    const width = this.width * Math.abs(this.scaleX)
    const height = this.height * Math.abs(this.scaleY)
    return {
      x: this.x - this.width * this.anchor.x * this.scaleX - (this.scaleX < 0 ? width : 0),
      y: this.y - this.height * this.anchor.y * this.scaleY - (this.scaleY < 0 ? height : 0),
      width,
      height,
    }
  }

  /** The content box in the scene, or one of another size in its place; without rotation. */
  getSceneBox(size: Readonly<Size> = this): Rect {
    const { a, d, tx, ty } = this.getSceneTransform()
    const width = size.width * a
    const height = size.height * d
    return {
      x: Math.min(tx, tx + width),
      y: Math.min(ty, ty + height),
      width: Math.abs(width),
      height: Math.abs(height),
    }
  }

  private getLocalTransform(): Transform {
    const angle = -this.rotation * RADIANS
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

  // ---- for the kinds of nodes

  /** Whether what stands in here can be seen at this point of the scene. */
  protected showsAt(_point: Readonly<Point>) {
    return true
  }

  /** The picture takes its opacity and colour from here. */
  protected onColorChange() {}

  /** The last hold is given back: what the renderer keeps for this node goes. */
  protected onGone() {}

  protected updatePivot() {
    this.view.pivot.set(this.width * this.anchor.x, this.height * this.anchor.y)
  }

  private updateDepth() {
    this.view.zIndex = this.zValue * ARRIVALS + this.arrival
    if (this.parent) this.parent.unsorted = true
  }
}

function prepend(result: Transform, outer: Transform) {
  const { a, b, c, d, tx, ty } = result
  result.a = outer.a * a + outer.c * b
  result.b = outer.b * a + outer.d * b
  result.c = outer.a * c + outer.c * d
  result.d = outer.b * c + outer.d * d
  result.tx = outer.a * tx + outer.c * ty + outer.tx
  result.ty = outer.b * tx + outer.d * ty + outer.ty
}
