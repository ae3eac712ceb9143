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

/** Lets a horizontal view rest only at whole pages. */
export class QVScrollPageController extends QVScrollMoveController {
  private page = 0
  private pageLong = 0
  private startP: Readonly<Point> | null = null
  private pageView: PageView | null = null

  setPageLong(value: number) {
    this.pageLong = value
  }

  setPageView(view: PageView | null) {
    this.pageView = view
  }

  override downHandler(point: Readonly<Point>) {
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
    const page = this.page + (wiped < 0 ? 1 : -1)
    const lastPage = Math.ceil(this.scroll.getInnerSize().width / this.pageLong) - 1
    if (Math.abs(wiped) < TURN_DISTANCE || page < 0 || page > lastPage) this.forceRollToPage(this.page)
    else this.setPage(page)
  }

  setPage(page: number) {
    if (page !== this.page) this.forceRollToPage(page)
  }

  /** Rolls there also when it is the current page, which the finger may have pulled aside. */
  forceRollToPage(page: number) {
    this.page = page
    this.startRoll()
    this.pageView?.setPage(page)
  }

  /** One frame on the way to the page. A last page shorter than the others ends where the content ends. */
  override rollEndTick() {
    if (this.downP || this.isVertical()) {
      this.stopRoll()
      return
    }
    const content = this.scroll.getContentSp()
    const before = content.x
    const rest = -this.page * this.pageLong - before
    this.scroll.moveDis(Math.max(-ROLL_STEP, Math.min(ROLL_STEP, rest)), 0)
    if (Math.abs(rest) < ROLL_STEP || content.x === before) this.stopRoll()
  }

  override dispose() {
    super.dispose()
    this.startP = null
    this.pageView = null
  }
}
