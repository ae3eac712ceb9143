import type { Point } from '../../engine/geometry'
import { QVScrollMoveController } from './QVScrollMoveController'

/** Shows which page is seen. */
export interface PageView {
  setPage(page: number): void
}

/** How far a finger must wipe to turn a page. */
const TURN_DISTANCE = 100
/** What a page rolls in a frame. */
const ROLL_STEP = 30

/** Lets a horizontal view rest only at whole pages. Which one it shows, its place alone tells. */
export class QVScrollPageController extends QVScrollMoveController {
  private pageLong = 0
  /** Where the view rolls to; nothing while it rests or follows the finger. */
  private target: number | null = null
  /** Where the finger went down, and on which page. */
  private startP: Readonly<Point> | null = null
  private startPage = 0
  private pageView: PageView | null = null

  setPageLong(value: number) {
    this.pageLong = value
  }

  setPageView(view: PageView | null) {
    this.pageView = view
  }

  getPage() {
    if (this.target !== null) return this.target
    const { x } = this.scroll.getContentSp()
    // The last page may be shorter than the others.
    const isAtEnd = x <= this.scroll.getShowWidth() - this.scroll.getInnerSize().width
    return isAtEnd ? this.getLastPage() : Math.round(Math.abs(x) / this.pageLong)
  }

  override downHandler(point: Readonly<Point>) {
    this.startPage = this.getPage()
    this.downP = this.startP = this.canDrag() ? point : null
  }

  override moveHandler(point: Readonly<Point>) {
    if (!this.downP) return
    this.scroll.moveDis(point.x - this.downP.x, point.y - this.downP.y)
    this.downP = point
  }

  override upHandler(point: Readonly<Point>) {
    if (!this.startP) return
    const wiped = point.x - this.startP.x
    this.startP = this.downP = null
    if (this.isVertical()) return
    const turned = Math.abs(wiped) < TURN_DISTANCE ? 0 : wiped < 0 ? 1 : -1
    this.forceRollToPage(Math.max(0, Math.min(this.startPage + turned, this.getLastPage())))
  }

  setPage(page: number) {
    if (page !== this.getPage()) this.forceRollToPage(page)
  }

  /** Rolls there also when it is the current page, which the finger may have pulled aside. */
  forceRollToPage(page: number) {
    this.target = page
    this.startRoll()
    this.pageView?.setPage(page)
  }

  override stopRoll() {
    super.stopRoll()
    this.target = null
  }

  override placeChanged() {
    this.pageView?.setPage(this.getPage())
  }

  /** One frame on the way to the page. A last page shorter than the others ends where the content ends. */
  override rollEndTick() {
    if (this.downP || this.target === null || this.isVertical()) {
      this.stopRoll()
      return
    }
    const content = this.scroll.getContentSp()
    const before = content.x
    const rest = -this.target * this.pageLong - before
    this.scroll.moveDis(Math.max(-ROLL_STEP, Math.min(ROLL_STEP, rest)), 0)
    if (Math.abs(rest) < ROLL_STEP || content.x === before) this.stopRoll()
  }

  private getLastPage() {
    return Math.max(0, Math.ceil(this.scroll.getInnerSize().width / this.pageLong) - 1)
  }

  override dispose() {
    super.dispose()
    this.startP = null
    this.pageView = null
  }
}
