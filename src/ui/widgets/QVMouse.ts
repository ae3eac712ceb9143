import { facade } from '../../core/roots'
import { engine } from '../../engine/engine'
import type { Point, Size } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { Touch, TouchListener } from '../../engine/touch'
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
}

/** A view that shows a part of what stands in it. */
interface Window {
  printInMouseRect(point: Readonly<Point>): boolean
}

/** How far a finger may stray and still click where sliding means scrolling. */
const MOVE_TOLERANCE = 25

/**
 * Turns the fingers on one widget into what its owner hears: down, move, up and click. It listens to one finger at
 * a time; a second one on the same widget is taken and not heard.
 */
export class QVMouse implements TouchListener {
  /** The finger that went down on the widget. */
  private finger: number | null = null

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

  began({ id, point }: Touch) {
    if (!this.isEnabled() || !this.hitOn(point)) return false
    if (this.finger !== null) return true
    this.finger = id
    this.call(this.downCB, TouchPhase.began, point)
    return true
  }

  moved({ id, point }: Touch) {
    if (id === this.finger && this.isEnabled()) this.call(this.moveCB, TouchPhase.cancelled, point)
  }

  ended(touch: Touch) {
    if (!this.isHeard(touch)) return
    const { point } = touch
    if (!this.hitOn(point)) {
      this.call(this.upCB, TouchPhase.cancelled, point)
      return
    }
    this.call(this.upCB, TouchPhase.ended, point)
    this.call(this.clickCB, TouchPhase.ended, point)
  }

  cancelled(touch: Touch) {
    if (this.isHeard(touch)) this.call(this.upCB, TouchPhase.cancelled, touch.point)
  }

  over({ id }: Touch) {
    if (id === this.finger) this.finger = null
  }

  /** A widget takes a touch only where it can be seen. */
  hitOn(point: Readonly<Point>) {
    return this.showInScreen(point) && this.pointInRect(point)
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
    const { a, d, tx, ty } = this.widget.getSceneTransform()
    const { width, height } = this.widget.getMouseRect?.() ?? this.widget
    return isBetween(point.x, tx, tx + width * a) && isBetween(point.y, ty, ty + height * d)
  }

  dispose() {
    engine.touches.unlisten(this.widget, this)
    this.finger = null
    this.target = null
    this.clickCB = this.downCB = this.upCB = this.moveCB = null
  }

  private isEnabled() {
    return this.widget.isTouchEnabled?.() ?? true
  }

  private isHeard({ id, start, point }: Touch) {
    if (id !== this.finger || !this.isEnabled()) return false
    const strayed = Math.max(Math.abs(point.x - start.x), Math.abs(point.y - start.y))
    return !this.ignoreUpWhenMove || strayed <= MOVE_TOLERANCE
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

/** The ends may come in either order: a mirrored widget lies to the left of its corner. */
function isBetween(value: number, one: number, other: number) {
  return value >= Math.min(one, other) && value <= Math.max(one, other)
}
