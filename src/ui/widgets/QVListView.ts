import { facade } from '../../core/roots'
import type { Node } from '../../engine/Node'
import { QVScrollView } from './QVScrollView'
import { ScrollDir } from './ScrollDir'

/** Stacks a few rows that its owner made and disposes. Any number of changes gives one layout, in the next frame. */
export class QVListView<Row extends Node = Node> extends QVScrollView {
  private readonly itemList: Row[] = []
  private margin = 0
  /** The next layout shows the list from its start. */
  private isResetPos = true

  requestRefreshView() {
    facade.ticker.addTick(this.refreshTick, this)
  }

  refreshTick() {
    this.refreshView()
    facade.ticker.removeTick(this.refreshTick, this)
  }

  refreshView() {
    if (this.getScrollDir() === ScrollDir.horizontal) this.placeInLine()
    else this.placeBelowEachOther()
    if (!this.isResetPos) return
    this.isResetPos = false
    this.jumpToTop()
    this.jumpToLeft()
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

  override dispose() {
    facade.ticker.removeTick(this.refreshTick, this)
    this.itemList.length = 0
    super.dispose()
  }

  private placeBelowEachOther() {
    let total = this.margin
    for (let i = this.itemList.length - 1; i >= 0; i--) {
      const item = this.itemList[i]!
      item.y = total
      total += item.height + this.margin
    }
    if (total < this.getShowHeight()) this.getContentSp().y = this.getShowHeight() - total
    this.setInnerSize({ width: this.getShowWidth(), height: total })
  }

  private placeInLine() {
    let total = this.margin
    for (const item of this.itemList) {
      item.x = total
      total += item.width + this.margin
    }
    this.setInnerSize({ width: Math.max(total, this.getShowWidth()), height: this.getShowHeight() })
  }
}
