import { GameEvent } from '../../core/GameEvent'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ClippingNode } from '../../engine/ClippingNode'
import type { Point, Size } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { QVMouse } from './QVMouse'
import { QVNode } from './QVNode'
import { QVScrollMoveController } from './QVScrollMoveController'
import { ScrollDir } from './ScrollDir'
import type { TouchPhase } from './TouchPhase'

/**
 * A view that shows a part of its content, which can be dragged along one axis. At the top of vertical content,
 * `contentSp` has its lowest y position.
 */
export class QVScrollView extends QVNode {
  /** The parent of all content. It is moved when the view scrolls. */
  private contentSp!: QVNode
  private clippingNode!: ClippingNode
  private scrollDir: ScrollDir = ScrollDir.none
  private dragMouse: QVMouse | null = null
  private moveController: QVScrollMoveController | null = null

  /** Must be called before anything else. */
  initUI(size: Readonly<Size>, dir: ScrollDir = ScrollDir.none) {
    this.scrollDir = dir
    this.clippingNode = facade.displayFactory.newClippingNode()
    this.addChild(this.clippingNode)
    this.clippingNode.setContentSize(size.width, size.height)
    this.contentSp = facade.displayFactory.newQVNode()
    this.clippingNode.addChild(this.contentSp)
    this.dragMouse = new QVMouse(this.clippingNode, this, null, this.downCB, this.upCB, this.moveCB)
  }

  getShowWidth() {
    return this.clippingNode.width
  }

  getShowHeight() {
    return this.clippingNode.height
  }

  setMoveController(controller: QVScrollMoveController) {
    this.moveController?.dispose()
    this.moveController = controller
  }

  getMoveController() {
    this.moveController ??= new QVScrollMoveController(this)
    return this.moveController
  }

  /** Allows dragging even if the content fits into the view. */
  setCanScrollWhenLess(value: boolean) {
    this.getMoveController().setCanScrollWhenLess(value)
  }

  resetSize(size: Readonly<Size>) {
    this.clippingNode.setContentSize(size.width, size.height)
  }

  setInnerSize(size: Readonly<Size>) {
    this.contentSp.setContentSize(size.width, size.height)
  }

  getInnerSize() {
    return this.contentSp.getContentSize()
  }

  addContent(node: Node) {
    this.contentSp.addChild(node)
  }

  getContentSp() {
    return this.contentSp
  }

  setScrollDir(value: ScrollDir) {
    this.scrollDir = value
    this.moveController?.stopRoll()
  }

  getScrollDir() {
    return this.scrollDir
  }

  /** Whether a point of the scene lies inside the view. */
  printInMouseRect(point: Readonly<Point>) {
    return this.dragMouse?.pointInRect(point) ?? false
  }

  downCB(_widget: Node, _phase: TouchPhase, point: Readonly<Point>) {
    this.getMoveController().downHandler(point)
  }

  upCB(_widget: Node, _phase: TouchPhase, point: Readonly<Point>) {
    this.getMoveController().upHandler(point)
  }

  moveCB(_widget: Node, _phase: TouchPhase, point: Readonly<Point>) {
    this.getMoveController().moveHandler(point)
  }

  /** Moves the content by `dy` in a vertical view, and by `dx` in a horizontal one. The other value has no effect. */
  moveDis(dx: number, dy: number) {
    const { x, y } = this.contentSp
    if (this.scrollDir === ScrollDir.vertical) this.placeContent(x, y + dy)
    else this.placeContent(x + dx, y)
    this.dispatchEvent(new GameEvent(EventNames.UI_scrollView_scroll, this, undefined))
  }

  jumpToTop() {
    if (this.scrollDir !== ScrollDir.horizontal) {
      this.jumpTo(this.contentSp.x, this.getShowHeight() - this.contentSp.height)
    }
  }

  jumpToBottom() {
    if (this.scrollDir !== ScrollDir.horizontal) this.jumpTo(this.contentSp.x, 0)
  }

  jumpToLeft() {
    if (this.scrollDir !== ScrollDir.vertical) this.jumpTo(0, this.contentSp.y)
  }

  jumpToRight() {
    if (this.scrollDir !== ScrollDir.vertical) {
      this.jumpTo(this.getShowWidth() - this.contentSp.width, this.contentSp.y)
    }
  }

  /** 0 is the top or the left end, 100 the bottom or the right end. */
  jumpToPercent(percent: number) {
    const part = Math.min(100, Math.max(0, percent)) / 100
    this.moveController?.stopRoll()
    const { x, y, width, height } = this.contentSp
    if (this.scrollDir === ScrollDir.horizontal) this.moveDis((this.getShowWidth() - width) * part - x, 0)
    else this.moveDis(0, (this.getShowHeight() - height) * (1 - part) - y)
  }

  /** Moves the content at once, and ends the scrolling after a flick. */
  protected jumpTo(x: number, y: number) {
    this.moveController?.stopRoll()
    this.placeContent(x, y)
  }

  /** Moves the content, but not beyond its ends. */
  private placeContent(x: number, y: number) {
    const { width, height } = this.contentSp
    this.contentSp.setPosition(
      limitToEnds(x, this.getShowWidth() - width),
      limitToEnds(y, this.getShowHeight() - height),
    )
    this.placeChanged()
  }

  /** Called after each change of the content's position, and when the content itself has changed. */
  protected placeChanged() {
    this.moveController?.placeChanged()
  }

  override dispose() {
    this.contentSp?.dispose()
    facade.displayFactory.release(this.clippingNode)
    this.dragMouse?.dispose()
    this.dragMouse = null
    this.moveController?.dispose()
    this.moveController = null
    super.dispose()
  }
}

/** Limits the content's position. `room` is the view's size minus the content's: negative for long content. */
function limitToEnds(position: number, room: number) {
  const lowest = Math.min(0, room)
  const highest = Math.max(0, room)
  return Math.min(highest, Math.max(lowest, position))
}
