import { facade } from '../../core/roots'
import type { Point, Size } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { QVScrollView } from './QVScrollView'
import { ScrollDir } from './ScrollDir'

export type TileId = number | string
export type Tile = Node & { dispose(): void }

/**
 * Shows a long list as a grid of equal cells, and makes only those that come into view, one a frame. It owns them:
 * each is made once for its id and kept until the list ends. Those that exist have their place before the next picture.
 */
export class QVTileContainer<Item extends Tile = Tile> extends QVScrollView {
  private readonly itemList = new Map<TileId, Item | null>()
  /** Indexes of cells in view that are still to be made. */
  private waitList: number[] = []
  private executor: unknown = null
  private getItemCallback: ((index: number) => Item | null) | null = null
  private getIdCallback: ((index: number) => TileId) | null = null

  private rowCount = 0
  private count = 0
  private itemSize: Readonly<Size> | null = null
  private viewSize: Readonly<Size> = { width: 0, height: 0 }
  private intervalX = 0
  private intervalY = 0
  private paddingX = 0
  private paddingY = 0

  /** The cells in view, the end not included; -1 when they must be placed again. */
  private startIndex = -1
  private endIndex = -1

  constructor() {
    super()
    facade.ticker.addTick(this.updateTick, this)
  }

  /** One makes the cell of an index, the other tells the id of what it shows. */
  setCallbacks(
    getItemCallBack: (index: number) => Item | null,
    getIdCallBack: (index: number) => TileId,
    executor: unknown,
  ) {
    this.getItemCallback = getItemCallBack
    this.getIdCallback = getIdCallBack
    this.executor = executor
  }

  /** So many cells beside each other (above each other, where it scrolls sideways), and how many in all. */
  setFormat(
    rowCount: number,
    count: number,
    itemSize: Readonly<Size>,
    intervalX = 0,
    intervalY = 0,
    isResetPos = false,
  ) {
    const { height } = this.getInnerSize()
    this.waitList = []
    this.viewSize = { width: this.getShowWidth(), height: this.getShowHeight() }
    this.rowCount = rowCount
    this.count = count
    this.itemSize = itemSize
    this.intervalX = intervalX
    this.intervalY = intervalY
    this.setInnerSize(this.measure())
    if (isResetPos) {
      this.jumpToTop()
      this.jumpToLeft()
    } else {
      // The content hangs from its top: what the player sees stays, as far as there is enough of it.
      const { x, y } = this.getContentSp()
      this.jumpTo(x, y + height - this.getInnerSize().height)
    }
    this.refresh()
  }

  /** Moves every cell that is placed from now on. */
  setPadding(x: number, y: number) {
    this.paddingX = x
    this.paddingY = y
  }

  /** Places every cell in view again. */
  refresh() {
    this.forgetWindow()
    this.scroll()
  }

  /** The cells in view may be others now. */
  scroll() {
    facade.ticker.callLast(this.updateView, this)
  }

  /** Makes one cell. */
  updateTick() {
    const index = this.waitList.shift()
    if (index === undefined) return
    const item = this.createItemByIndex(index)
    if (item) this.placeItem(item, index)
  }

  /** Works out which cells are in view, places those that exist, and takes all others off. */
  updateView() {
    if (!this.itemSize) return
    super.placeChanged()
    const [start, end] = this.findWindow()
    if (start === this.startIndex && end === this.endIndex) return
    this.startIndex = start
    this.endIndex = end
    this.waitList = []
    const idsInView = new Set<TileId>()
    for (let i = start; i < end; i++) {
      const id = this.getId(i)
      idsInView.add(id)
      const item = this.getItemById(id)
      if (item) this.placeItem(item, i)
      else this.waitList.push(i)
    }
    for (const [id, item] of this.itemList) {
      if (!idsInView.has(id)) item?.removeFromParent(false)
    }
  }

  createItemByIndex(index: number) {
    const id = this.getId(index)
    const known = this.itemList.get(id)
    if (known) return known
    const item = this.getItemCallback?.call(this.executor, index) ?? null
    this.itemList.set(id, item)
    return item
  }

  /** Nothing for a cell that was not in view yet. */
  getItemByIndex(index: number) {
    return this.getItemById(this.getId(index))
  }

  getItemById(id: TileId): Item | null {
    return this.itemList.get(id) ?? null
  }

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
    return this.rowCount
  }

  /** A `setFormat` follows. */
  clearAllItems() {
    for (const item of this.itemList.values()) item?.dispose()
    this.itemList.clear()
    this.forgetWindow()
  }

  override dispose() {
    facade.ticker.removeTick(this.updateTick, this)
    facade.ticker.removeLastCall(this.updateView, this)
    this.clearAllItems()
    this.waitList = []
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

  private forgetWindow() {
    this.startIndex = this.endIndex = -1
  }

  private measure(): Size {
    const { width, height } = this.viewSize
    const lines = Math.ceil(this.count / this.rowCount)
    if (this.isHorizontal()) {
      return { width: Math.max(lines * this.pitchX + this.intervalX, width), height }
    }
    return { width, height: Math.max(lines * this.pitchY + this.intervalY, height) }
  }

  /** From one cell to the next. */
  private get pitchX() {
    return this.itemSize!.width + this.intervalX
  }

  private get pitchY() {
    return this.itemSize!.height + this.intervalY
  }

  private placeItem(item: Item, index: number) {
    const { x, y } = this.getPlace(index)
    item.setPosition(x, y)
    if (!item.parent) this.addContent(item)
  }

  private getPlace(index: number): Point {
    const line = Math.floor(index / this.rowCount)
    const place = index % this.rowCount
    const column = this.isHorizontal() ? line : place
    const bottom = this.isHorizontal()
      ? this.intervalY + (this.rowCount - place - 1) * this.pitchY
      : this.getInnerSize().height - (line + 1) * this.pitchY
    return { x: this.intervalX + column * this.pitchX + this.paddingX, y: bottom + this.paddingY }
  }

  /** Below each other one line more than the view shows, so that a slow drag finds it there. */
  private findWindow(): [start: number, end: number] {
    const { x, y, height } = this.getContentSp()
    const first = this.isHorizontal() ? -x / this.pitchX : (height + y - this.viewSize.height) / this.pitchY
    const last = this.isHorizontal()
      ? Math.ceil((this.viewSize.width - x) / this.pitchX)
      : Math.ceil((height + y) / this.pitchY) + 1
    const start = Math.max(0, Math.floor(first) * this.rowCount)
    return [start, Math.max(start, Math.min(this.count, last * this.rowCount))]
  }
}
