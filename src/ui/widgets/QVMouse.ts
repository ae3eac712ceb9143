import { facade } from '../../core/roots'
import { engine } from '../../engine/engine'
import type { Point, Rect, Size } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { missBox, type Touch, type TouchListener } from '../../engine/touch'
import { TouchPhase } from './TouchPhase'

/** Gets the widget, what happened, and where in the scene. */
export type TouchCallback<W = Node> = (widget: W, phase: TouchPhase, point: Readonly<Point>) => unknown

/** For a kind of widget that only who registers it knows. */
type Callback = TouchCallback<never>

/** What a widget may say about its touches. */
interface Touchable {
  isTouchEnabled?(): boolean
  /** Where the touched area differs from the content box. */
  getMouseRect?(): Readonly<Size>
  /** So far beside it a finger still means it, for who presses without looking. */
  readonly touchRim?: number
}

/** A view that shows a part of what stands in it. */
interface Window {
  printInMouseRect(point: Readonly<Point>): boolean
}

/** How far a finger may stray and still click where sliding means scrolling. */
const MOVE_TOLERANCE = 25
/** In milliseconds. Nobody has read what stands there for less. */
const READING_TIME = 400
/** What takes more of the window is a ground that can be touched, and no button. */
const LARGEST_BUTTON = 1 / 4

/**
 * Turns the fingers on one widget into what its owner hears: down, move, up and click. It listens to one finger at
 * a time; a second one on the same widget is taken and not heard. A press that ends by itself, since the widget
 * leaves the screen or is switched off, ends with an up all the same.
 */
export class QVMouse implements TouchListener {
  private readonly madeAt = engine.now()
  /** The finger that went down on the widget. */
  private finger: number | null = null
  /** Where the widget was then, and where the finger is now. */
  private place: Readonly<Point> = { x: 0, y: 0 }
  private point: Readonly<Point> = { x: 0, y: 0 }

  constructor(
    private readonly widget: Node & Touchable,
    private target: unknown,
    private clickCB?: Callback | null,
    private downCB?: Callback | null,
    private upCB?: Callback | null,
    private moveCB?: Callback | null,
    readonly swallow = true,
    private readonly ignoreUpWhenMove = false,
  ) {
    if (clickCB || downCB || upCB || moveCB) engine.touches.listen(widget, this)
  }

  began(touch: Touch) {
    const { id, point } = touch
    if (!this.isEnabled() || !(touch.meant === this || this.hitOn(point))) return false
    if (this.finger !== null || this.hasJustCome(touch)) return true
    this.finger = id
    this.point = point
    this.place = getCorner(this.widget)
    this.showPress(true)
    this.call(this.downCB, TouchPhase.began, point)
    return true
  }

  moved(touch: Touch) {
    const { id, point } = touch
    if (id !== this.finger || !this.isEnabled()) return
    this.point = point
    this.showPress(this.wouldClick(touch))
    this.call(this.moveCB, TouchPhase.cancelled, point)
  }

  ended(touch: Touch) {
    const { id, point } = touch
    if (id !== this.finger) return
    if (!this.isEnabled()) {
      this.cancel()
      return
    }
    const isClick = this.wouldClick(touch)
    this.letGo()
    if (!isClick && this.hasStrayed(touch)) return
    this.call(this.upCB, isClick ? TouchPhase.ended : TouchPhase.cancelled, point)
    if (isClick) this.call(this.clickCB, TouchPhase.ended, point)
  }

  cancelled({ id }: Touch) {
    if (id === this.finger) this.cancel()
  }

  over({ id }: Touch) {
    if (id === this.finger) this.letGo()
  }

  /** A widget takes a touch only where it can be seen. */
  hitOn(point: Readonly<Point>) {
    return this.showInScreen(point) && this.pointInRect(point)
  }

  missedBy(point: Readonly<Point>) {
    if (!this.isButton() || !this.showInScreen(point)) return Number.POSITIVE_INFINITY
    const box = this.getBox()
    // One that a list has scrolled away is not meant by a finger at the list's edge.
    const isSeen = this.showInScreen(clamp(point, box))
    return isSeen ? this.miss(point, box) : Number.POSITIVE_INFINITY
  }

  /** Whether nothing hides the widget and every scroll view above it shows the point. */
  showInScreen(point: Readonly<Point>) {
    if (!this.widget.visible) return false
    for (let node = this.widget.parent; node; node = node.parent) {
      if (!node.visible || (isWindow(node) && !node.printInMouseRect(point))) return false
    }
    return true
  }

  /** Whether the point lies in the widget's box, edges included. Rotation does not count. */
  pointInRect(point: Readonly<Point>) {
    const { x, y } = clamp(point, this.getBox())
    return x === point.x && y === point.y
  }

  dispose() {
    engine.touches.unlisten(this.widget, this)
    // Who fails now must not keep the widget's panel on the screen.
    try {
      if (this.finger !== null) this.cancel()
    } catch (error) {
      facade.doPrintError(error)
    }
    this.target = null
    this.clickCB = this.downCB = this.upCB = this.moveCB = null
  }

  /**
   * Quick taps on one spot never hit what has come there meanwhile: a window that opens under the finger, the yes of a
   * question, and what moves up in a list.
   */
  private hasJustCome({ series }: Touch) {
    if (!series || series.has(this.widget) || !this.clickCB) return false
    if (engine.now() - this.madeAt < READING_TIME) return true
    if (!this.isButton()) return false
    for (let node = this.widget.parent; node; node = node.parent)
      if (isWindow(node) || isQuestion(node)) return true
    return false
  }

  private isEnabled() {
    return this.widget.isTouchEnabled?.() ?? true
  }

  private isButton() {
    if (!this.clickCB) return false
    const { width, height } = this.getBox()
    const { windowSize } = engine
    return width * height < windowSize.width * windowSize.height * LARGEST_BUTTON
  }

  private getBox() {
    return this.widget.getSceneBox(this.widget.getMouseRect?.())
  }

  /** What was under the finger when it came down is what acts, also when it has moved away meanwhile. */
  private wouldClick(touch: Touch) {
    if (this.hasStrayed(touch) || !this.widget.isShown()) return false
    const { point } = touch
    const corner = getCorner(this.widget)
    const before = { x: point.x + corner.x - this.place.x, y: point.y + corner.y - this.place.y }
    return this.isNear(point) || this.isNear(before)
  }

  private isNear(point: Readonly<Point>) {
    return this.isButton() ? this.miss(point, this.getBox()) < Number.POSITIVE_INFINITY : this.hitOn(point)
  }

  private miss(point: Readonly<Point>, box: Readonly<Rect>) {
    return missBox(point, box, this.widget.touchRim)
  }

  private hasStrayed({ start, point }: Touch) {
    const strayed = Math.max(Math.abs(point.x - start.x), Math.abs(point.y - start.y))
    return this.ignoreUpWhenMove && strayed > MOVE_TOLERANCE
  }

  /** A button gives way under the finger as long as lifting it would click. */
  private showPress(isPressed: boolean) {
    if (isPressed !== this.widget.isPressed && (!isPressed || this.isButton()))
      this.widget.isPressed = isPressed
  }

  private letGo() {
    this.finger = null
    this.showPress(false)
  }

  private cancel() {
    this.letGo()
    this.call(this.upCB, TouchPhase.cancelled, this.point)
  }

  /** On the desktop build who fails is named, and the others that took the touch hear it all the same. */
  private call(callback: Callback | null | undefined, phase: TouchPhase, point: Readonly<Point>) {
    try {
      callback?.call(this.target, this.widget as never, phase, point)
    } catch (error) {
      if (!facade.useTry()) throw error
      facade.doPrintError(error)
    }
  }
}

function isWindow(node: Node): node is Node & Window {
  return 'printInMouseRect' in node
}

const isQuestion = (node: Node) => 'isQuestion' in node && node.isQuestion === true

function getCorner(node: Node): Point {
  const { tx, ty } = node.getSceneTransform()
  return { x: tx, y: ty }
}

/** The point of the box that is nearest. */
function clamp({ x, y }: Readonly<Point>, box: Readonly<Rect>): Point {
  return {
    x: Math.min(Math.max(x, box.x), box.x + box.width),
    y: Math.min(Math.max(y, box.y), box.y + box.height),
  }
}
