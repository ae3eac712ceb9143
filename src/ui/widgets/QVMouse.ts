import { facade } from '../../core/roots'
import { engine } from '../../engine/engine'
import type { Point, Rect, Size } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { isDrag, measureMiss, type Touch, type TouchListener } from '../../engine/touch'
import { TouchPhase } from './TouchPhase'

/** Receives the touched widget, the phase, and the finger's position in the scene. */
export type TouchCallback<W = Node> = (widget: W, phase: TouchPhase, point: Readonly<Point>) => unknown

/** A callback of any widget class. */
type Callback = TouchCallback<never>

/** Optional members of widgets that influence their touches. */
interface Touchable {
  isTouchEnabled?(): boolean
  /** The size of the touch area, if it differs from the content size. */
  getMouseRect?(): Readonly<Size>
  /** Touches up to this distance beside the widget count too, for buttons that are pressed without looking. */
  readonly touchRim?: number
}

/** A scroll view, which only shows a part of its children. */
interface ScrollArea {
  printInMouseRect(point: Readonly<Point>): boolean
}

/**
 * Quick taps do not reach widgets that are younger than this, since the player cannot have read them. In
 * milliseconds.
 */
const READING_TIME = 400
/**
 * Taps that claim one row after the other at the top of a list are at least this far apart, those of a double tap are
 * closer. In milliseconds.
 */
const MIN_TIME_BETWEEN_ROWS = 250
/** A widget that covers a larger part of the window counts as a background, not as a button. */
const MAX_BUTTON_SHARE = 1 / 4

/**
 * Translates the touches on one widget into the callbacks down, move, up and click. It follows one finger at a time:
 * a second finger on the same widget is ignored, and does not reach the widgets below either.
 *
 * Every press ends with an up, even if the widget is removed or disabled meanwhile. The only exception is a finger that
 * scrolls the widget's list (see `ignoreUpWhenMove`).
 */
export class QVMouse implements TouchListener {
  private readonly createdAt = engine.now()
  /** The id of the finger that presses the widget. */
  private fingerId: number | null = null
  /** Where the widget's origin was on the screen when the press began. */
  private originAtPress: Readonly<Point> = { x: 0, y: 0 }
  /** The latest position of the finger. */
  private point: Readonly<Point> = { x: 0, y: 0 }

  constructor(
    private readonly widget: Node & Touchable,
    private target: unknown,
    private clickCB?: Callback | null,
    private downCB?: Callback | null,
    private upCB?: Callback | null,
    private moveCB?: Callback | null,
    readonly swallow = true,
    /** For widgets in lists: a finger that drags the list triggers neither up nor click. */
    private readonly ignoreUpWhenMove = false,
  ) {
    if (clickCB || downCB || upCB || moveCB) engine.touches.listen(widget, this)
  }

  began(touch: Touch) {
    const { id, point, nearMiss } = touch
    if (!this.isEnabled()) return false
    if (nearMiss !== this && !this.hitOn(point)) return false
    // A second finger, or a quick tap on a new widget, gets no reaction. It must not reach the widgets below either.
    if (this.fingerId !== null || this.hasAppearedUnderFinger(touch)) return true
    this.fingerId = id
    this.point = point
    this.originAtPress = getOriginInScene(this.widget)
    this.showPress(true)
    this.callBack(this.downCB, TouchPhase.began, point)
    return true
  }

  moved(touch: Touch) {
    const { id, point } = touch
    if (id !== this.fingerId || !this.isEnabled()) return
    this.point = point
    this.showPress(this.wouldClick(touch))
    this.callBack(this.moveCB, TouchPhase.cancelled, point)
  }

  ended(touch: Touch) {
    const { id, point } = touch
    if (id !== this.fingerId) return
    if (!this.isEnabled()) {
      this.cancel()
      return
    }
    const isClick = this.wouldClick(touch)
    this.endPress()
    if (this.hasBecomeScroll(touch)) return
    this.callBack(this.upCB, isClick ? TouchPhase.ended : TouchPhase.cancelled, point)
    if (isClick) this.callBack(this.clickCB, TouchPhase.ended, point)
  }

  cancelled({ id }: Touch) {
    if (id === this.fingerId) this.cancel()
  }

  /** The last call for a touch, after `ended` or `cancelled`. */
  finished({ id }: Touch) {
    if (id === this.fingerId) this.endPress()
  }

  /** Whether the point is on a visible part of the widget. */
  hitOn(point: Readonly<Point>) {
    return this.showInScreen(point) && this.pointInRect(point)
  }

  /** How far a touch misses the button; infinity if it is no near miss. */
  getMissDistance(point: Readonly<Point>) {
    if (!this.isButton() || !this.showInScreen(point)) return Number.POSITIVE_INFINITY
    const box = this.getTouchBox()
    // A touch near the edge of a list must not hit a button that is scrolled out of view.
    const isSeen = this.showInScreen(nearestPoint(point, box))
    return isSeen ? measureMiss(point, box, this.widget.touchRim) : Number.POSITIVE_INFINITY
  }

  /** Whether the widget and all its parents are visible, and the point lies inside all scroll views above it. */
  showInScreen(point: Readonly<Point>) {
    if (!this.widget.visible) return false
    for (let node = this.widget.parent; node; node = node.parent) {
      if (!node.visible || (isScrollArea(node) && !node.printInMouseRect(point))) return false
    }
    return true
  }

  /** Whether the point is inside the widget's bounding box, including its edges. */
  pointInRect(point: Readonly<Point>) {
    const { x, y, width, height } = this.getTouchBox()
    return point.x >= x && point.x <= x + width && point.y >= y && point.y <= y + height
  }

  dispose() {
    engine.touches.unlisten(this.widget, this)
    // An error in the up callback must not stop the disposal of the panel.
    try {
      if (this.fingerId !== null) this.cancel()
    } catch (error) {
      facade.doPrintError(error)
    }
    this.target = null
    this.clickCB = this.downCB = this.upCB = this.moveCB = null
  }

  /**
   * Whether a quick tap must be ignored, because the widget has appeared under the finger since the first tap: in a
   * new window, in a question, or in a list whose rows have moved up.
   */
  private hasAppearedUnderFinger({ firstTapTakers, nodesAtFirstTap, msSinceLastTap }: Touch) {
    const isFirstTap = firstTapTakers === null
    if (isFirstTap || firstTapTakers.has(this.widget) || !this.clickCB) return false
    const isNew = engine.now() - this.createdAt < READING_TIME
    if (isNew) return true
    if (!this.isButton()) return false
    // The first tap may have closed another question, which hides this one, or a congratulation above it.
    const root = this.widget.getRoot()
    const hasClosedTarget = [...firstTapTakers].some(node => node.getRoot() !== root)
    const wasCovered = hasClosedTarget || !nodesAtFirstTap.has(this.widget)
    if (this.isInside(isQuestion) && wasCovered) return true
    const isInSameList = this.isInside(node => firstTapTakers.has(node))
    // The first row is gone, and the player taps on the one that has taken its place. If the list was only sorted, the
    // tap was still meant for the first row.
    const isNextRow = isInSameList && hasClosedTarget && msSinceLastTap >= MIN_TIME_BETWEEN_ROWS
    return this.isInside(isScrollArea) && !isNextRow
  }

  private isInside(isContainer: (node: Node) => boolean) {
    for (let node = this.widget.parent; node; node = node.parent) if (isContainer(node)) return true
    return false
  }

  private isEnabled() {
    return this.widget.isTouchEnabled?.() ?? true
  }

  private isButton() {
    if (!this.clickCB) return false
    const { width, height } = this.getTouchBox()
    const { windowSize } = engine
    return width * height < windowSize.width * windowSize.height * MAX_BUTTON_SHARE
  }

  private getTouchBox() {
    return this.widget.getSceneBox(this.widget.getMouseRect?.())
  }

  /**
   * Whether lifting the finger now would click. The finger must be on the widget, or where the widget was when the
   * press began, because a list may have moved it.
   */
  private wouldClick(touch: Touch) {
    if (this.hasBecomeScroll(touch) || !this.widget.isShown()) return false
    return this.isNear(touch.point) || this.isNearFormerPlace(touch.point)
  }

  /** Whether the point would hit the widget if that had not moved since the press began. */
  private isNearFormerPlace(point: Readonly<Point>) {
    const origin = getOriginInScene(this.widget)
    const movedX = origin.x - this.originAtPress.x
    const movedY = origin.y - this.originAtPress.y
    return this.isNear({ x: point.x + movedX, y: point.y + movedY })
  }

  /** Whether the point hits the widget. For a button a near miss is enough, see `measureMiss`. */
  private isNear(point: Readonly<Point>) {
    if (!this.isButton()) return this.hitOn(point)
    return measureMiss(point, this.getTouchBox(), this.widget.touchRim) < Number.POSITIVE_INFINITY
  }

  /** Whether the finger has moved so far that it scrolls the list in which the widget stands. */
  private hasBecomeScroll(touch: Touch) {
    return this.ignoreUpWhenMove && isDrag(touch)
  }

  /** Darkens a button while lifting the finger would click it. */
  private showPress(isPressed: boolean) {
    if (isPressed === this.widget.isPressed) return
    if (!isPressed || this.isButton()) this.widget.isPressed = isPressed
  }

  private endPress() {
    this.fingerId = null
    this.showPress(false)
  }

  private cancel() {
    this.endPress()
    this.callBack(this.upCB, TouchPhase.cancelled, this.point)
  }

  /**
   * On the desktop build, an error in a callback is only reported. Other widgets under the finger still receive the
   * touch.
   */
  private callBack(callback: Callback | null | undefined, phase: TouchPhase, point: Readonly<Point>) {
    try {
      callback?.call(this.target, this.widget as never, phase, point)
    } catch (error) {
      if (!facade.useTry()) throw error
      facade.doPrintError(error)
    }
  }
}

function isScrollArea(node: Node): node is Node & ScrollArea {
  return 'printInMouseRect' in node
}

function isQuestion(node: Node) {
  return 'isQuestion' in node && node.isQuestion === true
}

function getOriginInScene(node: Node): Point {
  const { tx, ty } = node.getSceneTransform()
  return { x: tx, y: ty }
}

/** The point inside the box that is nearest to the given one. */
function nearestPoint({ x, y }: Readonly<Point>, box: Readonly<Rect>): Point {
  return {
    x: Math.min(Math.max(x, box.x), box.x + box.width),
    y: Math.min(Math.max(y, box.y), box.y + box.height),
  }
}
