import { facade } from '../../core/roots'
import type { Point, Size } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { QVScrollView } from './QVScrollView'
import { ScrollDir } from './ScrollDir'

export type TileId = number | string
export type Tile = Node & { dispose(): void }

/**
 * A scrolling grid of equal cells for long lists. Cells are created one per frame, when they first come into view,
 * and then kept until the grid is disposed. Existing cells are placed before the next frame is drawn.
 */
export class QVTileContainer<Item extends Tile = Tile> extends QVScrollView {
  /** The cells by the id of what they show; null for cells that must be created again. */
  private readonly itemList = new Map<TileId, Item | null>()
  /** The indexes of cells in view that must still be created. */
  private missingIndexes: number[] = []
  /** The `this` of both callbacks. */
  private executor: unknown = null
  private getItemCallback: ((index: number) => Item | null) | null = null
  private getIdCallback: ((index: number) => TileId) | null = null

  /** The number of cells side by side; in a horizontal grid, on top of each other. */
  private cellsPerLine = 0
  private count = 0
  private itemSize: Readonly<Size> | null = null
  private viewSize: Readonly<Size> = { width: 0, height: 0 }
  private intervalX = 0
  private intervalY = 0
  private paddingX = 0
  private paddingY = 0

  // The range of cells in view, without `endIndex` itself; -1 if all of them must be placed again
  private startIndex = -1
  private endIndex = -1

  constructor() {
    super()
    facade.ticker.addTick(this.updateTick, this)
  }

  /** The first callback creates the cell for an index, the second returns the id of what this cell shows. */
  setCallbacks(
    getItemCallBack: (index: number) => Item | null,
    getIdCallBack: (index: number) => TileId,
    executor: unknown,
  ) {
    this.getItemCallback = getItemCallBack
    this.getIdCallback = getIdCallBack
    this.executor = executor
  }

  /**
   * `rowCount` is the number of cells side by side; in a horizontal grid, on top of each other. `count` is the number
   * of all cells.
   */
  setFormat(
    rowCount: number,
    count: number,
    itemSize: Readonly<Size>,
    intervalX = 0,
    intervalY = 0,
    isResetPos = false,
  ) {
    const { height: previousHeight } = this.getInnerSize()
    this.missingIndexes = []
    this.viewSize = { width: this.getShowWidth(), height: this.getShowHeight() }
    this.cellsPerLine = rowCount
    this.count = count
    this.itemSize = itemSize
    this.intervalX = intervalX
    this.intervalY = intervalY
    this.setInnerSize(this.calculateInnerSize())
    if (isResetPos) {
      this.jumpToTop()
      this.jumpToLeft()
    } else {
      // Cells are placed from the top, so the cells in view keep their position if their distance to the top stays
      // the same.
      const { x, y } = this.getContentSp()
      this.jumpTo(x, y + previousHeight - this.getInnerSize().height)
    }
    this.refresh()
  }

  /** An offset for all cells that are placed from now on. */
  setPadding(x: number, y: number) {
    this.paddingX = x
    this.paddingY = y
  }

  /** Places all cells in view again. */
  refresh() {
    this.forgetVisibleRange()
    this.scroll()
  }

  /** Updates the cells in view before the next frame is drawn. */
  scroll() {
    facade.ticker.callAfterTicks(this.updateView, this)
  }

  /** Creates one missing cell. */
  updateTick() {
    const index = this.missingIndexes.shift()
    if (index === undefined) return
    const item = this.createItemByIndex(index)
    if (item) this.placeItem(item, index)
  }

  /**
   * Places the cells in view, and removes all others from the screen. Missing cells are created later by
   * `updateTick`.
   */
  updateView() {
    if (!this.itemSize) return
    super.placeChanged()
    const [start, end] = this.findVisibleRange()
    if (start === this.startIndex && end === this.endIndex) return
    this.startIndex = start
    this.endIndex = end
    this.placeVisibleItems(start, end)
  }

  private placeVisibleItems(start: number, end: number) {
    this.missingIndexes = []
    const idsInView = new Set<TileId>()
    for (let i = start; i < end; i++) {
      const id = this.getId(i)
      idsInView.add(id)
      const item = this.getItemById(id)
      if (item) this.placeItem(item, i)
      else this.missingIndexes.push(i)
    }
    for (const [id, item] of this.itemList) {
      if (!idsInView.has(id)) item?.removeFromParent(false)
    }
  }

  /** Returns the cell of an index, which is created if necessary. */
  createItemByIndex(index: number) {
    const id = this.getId(index)
    const existing = this.itemList.get(id)
    if (existing) return existing
    const item = this.getItemCallback?.call(this.executor, index) ?? null
    this.itemList.set(id, item)
    return item
  }

  /** Returns null for a cell that was not in view yet. */
  getItemByIndex(index: number) {
    return this.getItemById(this.getId(index))
  }

  getItemById(id: TileId): Item | null {
    return this.itemList.get(id) ?? null
  }

  /** Disposes a cell. If its id still exists, it is created again. */
  removeItemById(id: TileId) {
    const item = this.itemList.get(id)
    if (!item) return
    item.dispose()
    this.itemList.set(id, null)
    this.refresh()
  }

  getCount() {
    return this.count
  }

  getRowCount() {
    return this.cellsPerLine
  }

  /** Disposes all cells. `setFormat` must be called afterwards. */
  clearAllItems() {
    for (const item of this.itemList.values()) item?.dispose()
    this.itemList.clear()
    this.forgetVisibleRange()
  }

  override dispose() {
    facade.ticker.removeTick(this.updateTick, this)
    facade.ticker.cancelCallAfterTicks(this.updateView, this)
    this.clearAllItems()
    this.missingIndexes = []
    this.executor = null
    this.getItemCallback = null
    this.getIdCallback = null
    super.dispose()
  }

  protected override placeChanged() {
    super.placeChanged()
    this.scroll()
  }

  private getId(index: number): TileId {
    return this.getIdCallback?.call(this.executor, index) ?? -1
  }

  private isHorizontal() {
    return this.getScrollDir() === ScrollDir.horizontal
  }

  private forgetVisibleRange() {
    this.startIndex = this.endIndex = -1
  }

  private calculateInnerSize(): Size {
    const { width, height } = this.viewSize
    const lines = Math.ceil(this.count / this.cellsPerLine)
    if (this.isHorizontal()) {
      return { width: Math.max(lines * this.cellDistanceX + this.intervalX, width), height }
    }
    return { width, height: Math.max(lines * this.cellDistanceY + this.intervalY, height) }
  }

  // The distances from one cell to the next

  private get cellDistanceX() {
    return this.itemSize!.width + this.intervalX
  }

  private get cellDistanceY() {
    return this.itemSize!.height + this.intervalY
  }

  private placeItem(item: Item, index: number) {
    const { x, y } = this.findCellPosition(index)
    item.setPosition(x, y)
    if (!item.parent) this.addContent(item)
  }

  /** A line is a row of cells, or a column in a horizontal grid. */
  private findCellPosition(index: number): Point {
    const line = Math.floor(index / this.cellsPerLine)
    const placeInLine = index % this.cellsPerLine
    if (this.isHorizontal()) {
      const rowsBelow = this.cellsPerLine - placeInLine - 1
      return this.getCellPosition(line, this.intervalY + rowsBelow * this.cellDistanceY)
    }
    return this.getCellPosition(placeInLine, this.getInnerSize().height - (line + 1) * this.cellDistanceY)
  }

  private getCellPosition(column: number, bottom: number): Point {
    return { x: this.intervalX + column * this.cellDistanceX + this.paddingX, y: bottom + this.paddingY }
  }

  /** A vertical grid includes one line more than is visible, so that slow dragging does not reveal a missing line. */
  private findVisibleRange(): [start: number, end: number] {
    const { x, y, height } = this.getContentSp()
    let firstLine: number
    let endLine: number
    if (this.isHorizontal()) {
      firstLine = Math.floor(-x / this.cellDistanceX)
      endLine = Math.ceil((this.viewSize.width - x) / this.cellDistanceX)
    } else {
      firstLine = Math.floor((height + y - this.viewSize.height) / this.cellDistanceY)
      endLine = Math.ceil((height + y) / this.cellDistanceY) + 1
    }
    const start = Math.max(0, firstLine * this.cellsPerLine)
    return [start, Math.max(start, Math.min(this.count, endLine * this.cellsPerLine))]
  }
}
