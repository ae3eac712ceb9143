import type { Point } from '../../engine/geometry'
import { QVScrollMoveController } from './QVScrollMoveController'

/** A page indicator. */
export interface PageView {
  setPage(page: number): void
}

/** After a shorter swipe the view returns to the current page. */
const MIN_SWIPE_DISTANCE = 100
/** How far the view rolls in each frame, in points. */
const ROLL_STEP = 30

/** Scrolls a horizontal view page by page. The current page always follows from the position of the content. */
export class QVScrollPageController extends QVScrollMoveController {
  /** The width of a page. */
  private pageLong = 0
  /** The page to which the view is rolling; null if it stands still or is dragged. */
  private target: number | null = null
  /** Where the finger went down. */
  private startP: Readonly<Point> | null = null
  /** The page in view when the finger went down. */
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
    // The last page may be narrower than the others.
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
    const swipedX = point.x - this.startP.x
    this.startP = this.downP = null
    if (this.isVertical()) return
    // A swipe to the left leads to the next page.
    const pageChange = Math.abs(swipedX) < MIN_SWIPE_DISTANCE ? 0 : -Math.sign(swipedX)
    this.forceRollToPage(Math.max(0, Math.min(this.startPage + pageChange, this.getLastPage())))
  }

  setPage(page: number) {
    if (page !== this.getPage()) this.forceRollToPage(page)
  }

  /** Rolls to a page, even if it is the current one: the finger may have dragged it partly out of view. */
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

  /** Rolls by one frame. At a narrower last page the view already stops at the end of the content. */
  override rollEndTick() {
    if (this.downP || this.target === null || this.isVertical()) {
      this.stopRoll()
      return
    }
    const content = this.scroll.getContentSp()
    const previousX = content.x
    const remainingX = -this.target * this.pageLong - previousX
    this.scroll.moveDis(Math.max(-ROLL_STEP, Math.min(ROLL_STEP, remainingX)), 0)
    if (Math.abs(remainingX) < ROLL_STEP || content.x === previousX) this.stopRoll()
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
