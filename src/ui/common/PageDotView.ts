import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { placeInRow } from './placeInRow'

const DOT_FRAME = 'btn/ui_checkBox2_1.png'
const LIT_DOT_FRAME = 'btn/ui_checkBox2_2.png'
const NO_PAGE = -1

/** The page indicator: a dot for each page, with the dot of the current page lit. */
export class PageDotView extends QVNode {
  private dots: QVSprite[] = []
  private currentPage = NO_PAGE

  constructor(
    pageCount = 0,
    private readonly intervalX = 40,
  ) {
    super()
    this.resetCount(pageCount)
  }

  /** Creates the dots for a new number of pages. A single page has no visible dot. */
  resetCount(count: number, currentPage = this.currentPage) {
    if (count === this.dots.length) return
    this.clearView()
    this.dots = Array.from({ length: count }, () => this.addDot())
    placeInRow(this.dots, this.intervalX)
    if (count === 1) this.dots[0]!.visible = false
    this.currentPage = NO_PAGE
    this.setPage(currentPage)
  }

  /** Pages count from 0. With -1 no dot is lit. */
  setPage(page: number) {
    const next = Math.min(page, this.dots.length - 1)
    if (next === this.currentPage) return
    this.dots[this.currentPage]?.setFrame(DOT_FRAME)
    this.currentPage = next
    this.dots[next]?.setFrame(LIT_DOT_FRAME)
  }

  getCurrentPage() {
    return this.currentPage
  }

  clearView() {
    for (const dot of this.dots) dot.dispose()
    this.dots = []
  }

  override dispose() {
    this.clearView()
    super.dispose()
  }

  private addDot() {
    const dot = new QVSprite()
    dot.setFrame(DOT_FRAME)
    this.addChild(dot)
    return dot
  }
}
