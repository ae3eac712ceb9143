import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { placeInRow } from './placeInRow'

const DOT = 'btn/ui_checkBox2_1.png'
const LIT_DOT = 'btn/ui_checkBox2_2.png'
const NO_PAGE = -1

/** A dot for each page, the one of the current page lit. */
export class PageDotView extends QVNode {
  private viewList: QVSprite[] = []
  private currentPage = NO_PAGE

  constructor(
    pageCount = 0,
    private readonly intervalX = 40,
  ) {
    super()
    this.resetCount(pageCount)
  }

  /** A single page has no dot. */
  resetCount(count: number, currentPage = this.currentPage) {
    if (count === this.viewList.length) return
    this.clearView()
    this.viewList = Array.from({ length: count }, () => this.addDot())
    placeInRow(this.viewList, this.intervalX)
    if (count === 1) this.viewList[0]!.visible = false
    this.currentPage = NO_PAGE
    this.setPage(currentPage)
  }

  /** From 0; -1 lights none. */
  setPage(page: number) {
    const next = Math.min(page, this.viewList.length - 1)
    if (next === this.currentPage) return
    this.viewList[this.currentPage]?.setFrame(DOT)
    this.currentPage = next
    this.viewList[next]?.setFrame(LIT_DOT)
  }

  getCurrentPage() {
    return this.currentPage
  }

  clearView() {
    for (const dot of this.viewList) dot.dispose()
    this.viewList = []
  }

  override dispose() {
    this.clearView()
    super.dispose()
  }

  private addDot() {
    const dot = new QVSprite()
    dot.setFrame(DOT)
    this.addChild(dot)
    return dot
  }
}
