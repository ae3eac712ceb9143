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

/** Scrolls a horizontal view page by page. The current page is calculated from the content's position. */
export class QVScrollPageController extends QVScrollMoveController {
  private pageWidth = 0
  /** The page to which the view is rolling; null if it stands still or is dragged. */
  private targetPage: number | null = null
  /** Where the finger went down. */
  private pressPoint: Readonly<Point> | null = null
  /** The page in view when the finger went down. */
  private startPage = 0
  private pageView: PageView | null = null

  /** Sets the width of a page. */
  setPageLong(value: number) {
    this.pageWidth = value
  }

  setPageView(view: PageView | null) {
    this.pageView = view
  }

  getPage() {
    if (this.targetPage !== null) return this.targetPage
    const { x } = this.scroll.getContentSp()
    // The last page may be narrower than the others.
    const isAtEnd = x <= this.scroll.getShowWidth() - this.scroll.getInnerSize().width
    return isAtEnd ? this.getLastPage() : Math.round(Math.abs(x) / this.pageWidth)
  }

  override downHandler(point: Readonly<Point>) {
    this.startPage = this.getPage()
    this.lastPoint = this.pressPoint = this.canDrag() ? point : null
  }

  override moveHandler(point: Readonly<Point>) {
    if (!this.lastPoint) return
    this.scroll.moveDis(point.x - this.lastPoint.x, point.y - this.lastPoint.y)
    this.lastPoint = point
  }

  override upHandler(point: Readonly<Point>) {
    if (!this.pressPoint) return
    const swipedX = point.x - this.pressPoint.x
    this.pressPoint = this.lastPoint = null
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
    this.targetPage = page
    this.startRoll()
    this.pageView?.setPage(page)
  }

  override stopRoll() {
    super.stopRoll()
    this.targetPage = null
  }

  override placeChanged() {
    this.pageView?.setPage(this.getPage())
  }

  /**
   * Called in each frame while the view rolls to a page. If the last page is narrow, the content ends before the target
   * is reached: the roll ends there, too.
   */
  override rollEndTick() {
    if (this.isDragged || this.targetPage === null || this.isVertical()) {
      this.stopRoll()
      return
    }
    const content = this.scroll.getContentSp()
    const previousX = content.x
    const remainingX = -this.targetPage * this.pageWidth - previousX
    this.scroll.moveDis(Math.max(-ROLL_STEP, Math.min(ROLL_STEP, remainingX)), 0)
    if (Math.abs(remainingX) < ROLL_STEP || content.x === previousX) this.stopRoll()
  }

  private getLastPage() {
    return Math.max(0, Math.ceil(this.scroll.getInnerSize().width / this.pageWidth) - 1)
  }

  override dispose() {
    super.dispose()
    this.pressPoint = null
    this.pageView = null
  }
}
