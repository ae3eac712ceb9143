import { facade, gameData } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { QVScrollView } from './QVScrollView'
import { ScrollDir } from './ScrollDir'

/** A finger that rested this long before it was lifted meant to stop, in milliseconds. */
const REST_TIME = 60
/** How far the last move of a flick carries on, and over how many frames. */
const FLICK_FACTOR = 3
const FLICK_FRAMES = 20
const LEAST_FLICK = 5

/** Lets a view follow the finger, and run on for a moment after a flick. */
export class QVScrollMoveController {
  /** Where the finger was last; nothing while none drags. */
  protected downP: Readonly<Point> | null = null
  private canScrollWhenLess = false
  private lastMove = 0
  private lastMoveTime = 0
  /** What the next frame of a flick moves, with its direction, and by how much it falls each frame. */
  private speed = 0
  private slowing = 0

  constructor(protected readonly scroll: QVScrollView) {}

  /** Whether content that fits the view can be dragged all the same. */
  setCanScrollWhenLess(value: boolean) {
    this.canScrollWhenLess = value
  }

  downHandler(point: Readonly<Point>) {
    this.lastMove = 0
    this.downP = this.canDrag() ? point : null
  }

  moveHandler(point: Readonly<Point>) {
    if (!this.downP) return
    const dx = point.x - this.downP.x
    const dy = point.y - this.downP.y
    this.scroll.moveDis(dx, dy)
    this.lastMove = this.isVertical() ? dy : dx
    this.lastMoveTime = gameData.serverTime.getSystemTime()
    this.downP = point
  }

  upHandler(_point: Readonly<Point>) {
    if (!this.downP) return
    this.downP = null
    if (gameData.serverTime.getSystemTime() - this.lastMoveTime > REST_TIME) return
    const flick = this.lastMove * FLICK_FACTOR
    if (Math.abs(flick) < LEAST_FLICK) return
    this.speed = flick
    this.slowing = flick / FLICK_FRAMES
    this.startRoll()
  }

  /** One frame of a flick. */
  rollEndTick() {
    if (this.downP) {
      this.stopRoll()
      return
    }
    this.speed -= this.slowing
    this.scroll.moveDis(this.isVertical() ? 0 : this.speed, this.isVertical() ? this.speed : 0)
    // Half a step, since the last frame seldom meets the end to the digit.
    if (Math.abs(this.speed) < Math.abs(this.slowing) * 1.5) this.stopRoll()
  }

  startRoll() {
    facade.ticker.addTick(this.rollEndTick, this)
  }

  stopRoll() {
    facade.ticker.removeTick(this.rollEndTick, this)
  }

  /** The view shows another place, or was filled anew. */
  placeChanged() {}

  dispose() {
    this.stopRoll()
    this.downP = null
  }

  protected isVertical() {
    return this.scroll.getScrollDir() === ScrollDir.vertical
  }

  protected canDrag() {
    if (this.canScrollWhenLess) return true
    const { width, height } = this.scroll.getInnerSize()
    return this.isVertical() ? height > this.scroll.getShowHeight() : width > this.scroll.getShowWidth()
  }
}
