import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import { QVScrollView } from './QVScrollView'
import { ScrollDir } from './ScrollDir'

/**
 * A scrolling list for a few rows, which its owner creates and disposes. After any number of changes the rows are
 * placed once, before the next frame is drawn. The rows in view stay where they are if others are added or removed
 * above them.
 */
export class QVListView<Row extends Node = Node> extends QVScrollView {
  private readonly itemList: Row[] = []
  private margin = 0
  /** Whether the list scrolls back to its start when its rows are placed the next time. */
  private resetsPosition = true
  /** The distance of each row from the start of the list, as the rows were last placed. */
  private rowStarts = new Map<Row, number>()

  requestRefreshView() {
    facade.ticker.callAfterTicks(this.refreshView, this)
  }

  refreshView() {
    const offset = this.resetsPosition ? 0 : this.getScrollOffset()
    const previousStarts = this.rowStarts
    this.placeRows()
    this.resetsPosition = false
    // A list that shows its start keeps showing it, even if a new first row is added.
    const isAtStart = offset < 1
    this.scrollTo(isAtStart ? offset : offset + this.findRowShift(previousStarts, offset))
  }

  /** Scrolls back to the start of the list. */
  resetPos() {
    this.resetsPosition = true
    this.requestRefreshView()
  }

  pushBackItem(item: Row) {
    this.insertCustomItem(item, this.itemList.length)
  }

  pushBackCustomItem(item: Row) {
    this.pushBackItem(item)
  }

  insertCustomItem(item: Row, index: number) {
    this.addContent(item)
    this.itemList.splice(index, 0, item)
    this.requestRefreshView()
  }

  /** Sets the gap between the rows, which is also left before the first and after the last row. */
  setItemsMargin(margin: number) {
    if (margin === this.margin) return
    this.margin = margin
    this.requestRefreshView()
  }

  getItemsMargin() {
    return this.margin
  }

  removeItem(index: number) {
    const item = this.itemList[index]
    if (!item) return
    this.itemList.splice(index, 1)
    item.removeFromParent(false)
    this.requestRefreshView()
  }

  removeLastItem() {
    this.removeItem(this.itemList.length - 1)
  }

  removeAllItems() {
    for (const item of this.itemList) item.removeFromParent(false)
    this.itemList.length = 0
    this.requestRefreshView()
  }

  getItem(index: number): Row | null {
    return this.itemList[index] ?? null
  }

  getItems(): readonly Row[] {
    return this.itemList
  }

  /** Places new rows first, so that the end of the list is known. */
  override jumpToBottom() {
    this.refreshView()
    super.jumpToBottom()
  }

  override jumpToRight() {
    this.refreshView()
    super.jumpToRight()
  }

  override jumpToPercent(percent: number) {
    this.refreshView()
    super.jumpToPercent(percent)
  }

  override dispose() {
    facade.ticker.cancelCallAfterTicks(this.refreshView, this)
    this.itemList.length = 0
    this.rowStarts.clear()
    super.dispose()
  }

  private isHorizontal() {
    return this.getScrollDir() === ScrollDir.horizontal
  }

  /** How far the list is scrolled from its start. */
  private getScrollOffset() {
    const { x, y, height } = this.getContentSp()
    return this.isHorizontal() ? -x : y + height - this.getShowHeight()
  }

  private scrollTo(offset: number) {
    const { x, y, height } = this.getContentSp()
    if (this.isHorizontal()) this.jumpTo(0 - offset, y)
    else this.jumpTo(x, offset + this.getShowHeight() - height)
  }

  private placeRows() {
    const isHorizontal = this.isHorizontal()
    let length = this.margin
    this.rowStarts = new Map()
    for (const item of this.itemList) {
      this.rowStarts.set(item, length)
      length += (isHorizontal ? item.width : item.height) + this.margin
    }
    for (const [item, start] of this.rowStarts) {
      if (isHorizontal) item.x = start
      else item.y = length - start - item.height
    }
    if (isHorizontal) {
      this.setInnerSize({ width: Math.max(length, this.getShowWidth()), height: this.getShowHeight() })
    } else {
      this.setInnerSize({ width: this.getShowWidth(), height: length })
    }
  }

  /**
   * How far the first row in view has moved since the rows were last placed. If that row was removed, the next
   * remaining row counts.
   */
  private findRowShift(previousStarts: ReadonlyMap<Row, number>, offset: number) {
    const rows = [...previousStarts.keys()]
    const firstInView = Math.max(
      0,
      rows.findLastIndex(row => previousStarts.get(row)! <= offset),
    )
    const remainingRow = rows.slice(firstInView).find(row => this.rowStarts.has(row))
    if (!remainingRow) return 0
    return this.rowStarts.get(remainingRow)! - previousStarts.get(rows[firstInView]!)!
  }
}
