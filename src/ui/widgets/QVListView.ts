import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import { QVScrollView } from './QVScrollView'
import { ScrollDir } from './ScrollDir'

/**
 * Stacks a few rows that its owner made and disposes. Any number of changes gives one layout, before the next picture
 * is drawn. What the player sees stays where it is, whatever comes or goes above it.
 */
export class QVListView<Row extends Node = Node> extends QVScrollView {
  private readonly itemList: Row[] = []
  private margin = 0
  /** The next layout shows the list from its start. */
  private isResetPos = true
  /** How far from the list's start each row began at the last layout. */
  private starts = new Map<Row, number>()

  requestRefreshView() {
    facade.ticker.callLast(this.refreshView, this)
  }

  refreshView() {
    const scrolled = this.isResetPos ? 0 : this.getScrolled()
    const former = this.starts
    this.placeRows()
    this.isResetPos = false
    // At its start a list stays there, also when a row comes before the first one.
    this.scrollTo(scrolled + (scrolled >= 1 ? this.findShift(former, scrolled) : 0))
  }

  /** Shows the list from its start again. */
  resetPos() {
    this.isResetPos = true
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

  /** Between the rows, and before the first and after the last one. */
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

  /** The end is known once the new rows have their places. */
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
    facade.ticker.removeLastCall(this.refreshView, this)
    this.itemList.length = 0
    this.starts.clear()
    super.dispose()
  }

  private isHorizontal() {
    return this.getScrollDir() === ScrollDir.horizontal
  }

  /** How much of the list lies before what the view shows. */
  private getScrolled() {
    const { x, y, height } = this.getContentSp()
    return this.isHorizontal() ? -x : y + height - this.getShowHeight()
  }

  private scrollTo(scrolled: number) {
    const { x, y, height } = this.getContentSp()
    if (this.isHorizontal()) this.jumpTo(0 - scrolled, y)
    else this.jumpTo(x, scrolled + this.getShowHeight() - height)
  }

  private placeRows() {
    const isHorizontal = this.isHorizontal()
    let length = this.margin
    this.starts = new Map()
    for (const item of this.itemList) {
      this.starts.set(item, length)
      length += (isHorizontal ? item.width : item.height) + this.margin
    }
    for (const [item, start] of this.starts) {
      if (isHorizontal) item.x = start
      else item.y = length - start - item.height
    }
    if (isHorizontal) {
      this.setInnerSize({ width: Math.max(length, this.getShowWidth()), height: this.getShowHeight() })
    } else {
      this.setInnerSize({ width: this.getShowWidth(), height: length })
    }
  }

  /** How far the first row in view was moved by the layout; where it is gone, the next one takes its place. */
  private findShift(former: ReadonlyMap<Row, number>, scrolled: number) {
    const rows = [...former.keys()]
    const next = rows.findIndex(row => former.get(row)! > scrolled)
    const first = next < 0 ? rows.length - 1 : Math.max(0, next - 1)
    const kept = rows.slice(first).find(row => this.starts.has(row))
    return kept ? this.starts.get(kept)! - former.get(rows[first]!)! : 0
  }
}
