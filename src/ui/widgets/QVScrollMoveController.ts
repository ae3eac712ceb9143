import { facade, gameData } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { QVScrollView } from './QVScrollView'
import { ScrollDir } from './ScrollDir'

/** If the finger rests longer than this before it is lifted, there is no flick. In milliseconds. */
const MAX_FLICK_PAUSE = 60
/** The speed after a flick, as a multiple of the finger's last movement. */
const FLICK_FACTOR = 3
/** How long the view continues to scroll after a flick, in frames. */
const FLICK_FRAMES = 20
const MIN_FLICK_SPEED = 5

/** Scrolls a view with the finger. After a flick the view continues to scroll, and slows down. */
export class QVScrollMoveController {
  /** The finger's last position; null while the view is not dragged. */
  protected lastPoint: Readonly<Point> | null = null
  private canDragShortContent = false
  private lastMoveDistance = 0
  private lastMoveTime = 0
  /** The current speed after a flick, in points per frame. Its sign is the direction. */
  private speed = 0
  /** The change of speed in each frame. */
  private deceleration = 0

  constructor(protected readonly scroll: QVScrollView) {}

  protected get isDragged() {
    return this.lastPoint !== null
  }

  /** Allows dragging even if the content fits into the view. */
  setCanScrollWhenLess(value: boolean) {
    this.canDragShortContent = value
  }

  downHandler(point: Readonly<Point>) {
    this.lastMoveDistance = 0
    this.lastPoint = this.canDrag() ? point : null
  }

  moveHandler(point: Readonly<Point>) {
    if (!this.lastPoint) return
    const dx = point.x - this.lastPoint.x
    const dy = point.y - this.lastPoint.y
    this.scroll.moveDis(dx, dy)
    this.lastMoveDistance = this.isVertical() ? dy : dx
    this.lastMoveTime = gameData.serverTime.getSystemTime()
    this.lastPoint = point
  }

  upHandler(_point: Readonly<Point>) {
    if (!this.lastPoint) return
    this.lastPoint = null
    if (gameData.serverTime.getSystemTime() - this.lastMoveTime > MAX_FLICK_PAUSE) return
    const flick = this.lastMoveDistance * FLICK_FACTOR
    if (Math.abs(flick) < MIN_FLICK_SPEED) return
    this.speed = flick
    this.deceleration = flick / FLICK_FRAMES
    this.startRoll()
  }

  /** Called in each frame after a flick: scrolls on, a little slower than before. A new touch ends the scrolling. */
  rollEndTick() {
    if (this.isDragged) {
      this.stopRoll()
      return
    }
    this.speed -= this.deceleration
    if (this.isVertical()) this.scroll.moveDis(0, this.speed)
    else this.scroll.moveDis(this.speed, 0)
    // Due to rounding errors the speed does not reach exactly 0.
    const hasAlmostStopped = Math.abs(this.speed) < Math.abs(this.deceleration) * 1.5
    if (hasAlmostStopped) this.stopRoll()
  }

  startRoll() {
    facade.ticker.addTick(this.rollEndTick, this)
  }

  stopRoll() {
    facade.ticker.removeTick(this.rollEndTick, this)
  }

  /** Called after each change of the content's position, and when the content itself has changed. */
  placeChanged() {}

  dispose() {
    this.stopRoll()
    this.lastPoint = null
  }

  protected isVertical() {
    return this.scroll.getScrollDir() === ScrollDir.vertical
  }

  protected canDrag() {
    if (this.canDragShortContent) return true
    const { width, height } = this.scroll.getInnerSize()
    return this.isVertical() ? height > this.scroll.getShowHeight() : width > this.scroll.getShowWidth()
  }
}
