import { QVListView } from '../widgets/QVListView'
import type { QVNode } from '../widgets/QVNode'
import { QVTileContainer, type TileId } from '../widgets/QVTileContainer'

export interface RowOptions<Item, Row extends QVNode> {
  /** Creates the row of an item. */
  make: (item: Item, index: number) => Row
  /** The item's id, which stays the same when the item moves. By default it is the item's index. */
  id?: (item: Item) => TileId
  /**
   * Shows an item in its row. Called for each new row, and for all existing rows when the list is shown again. Without
   * `fill`, a changed item gets a new row.
   */
  fill?: (row: Row, item: Item, index: number) => unknown
  /** The number of columns of a grid, or of rows if it scrolls sideways. */
  columns?: number
  /** The size of a row. By default the first row is measured. */
  size?: readonly [width: number, height: number]
  /** The gap between the rows, or the horizontal and the vertical one. */
  gap?: number | readonly [x: number, y: number]
  /** Layout name of the label that is visible while the list is empty. */
  empty?: string
}

/**
 * Shows an array in a list or grid of the layout. Items that did not change keep their row, and the rows in view keep
 * their position on the screen when others are added or removed above them.
 */
export class RowList<Item, Row extends QVNode = QVNode> {
  private readonly list: QVTileContainer<Row> | QVListView<Row>
  private items: readonly Item[] = []
  private ids: readonly TileId[] = []
  /** The existing rows by id. A grid creates its rows only when they come into view. */
  private readonly rows = new Map<TileId, Row>()
  private isFirstShow = true

  constructor(
    private readonly owner: QVNode,
    name: string,
    private readonly options: RowOptions<Item, Row>,
  ) {
    const list = owner.find(name)
    if (list instanceof QVListView) {
      const [, gapY] = this.gap
      list.setItemsMargin(gapY)
    } else if (list instanceof QVTileContainer) {
      const getId = (index: number) => this.ids[index] ?? -1
      list.setCallbacks(this.makeRow, getId, this)
    } else {
      throw new Error(`${owner.layoutName}: "${name}" is no list`)
    }
    this.list = list
  }

  /** With `fromStart` the list scrolls back to its first row. */
  show(items: readonly Item[], { fromStart = false } = {}) {
    const previousItems = new Map(this.ids.map((id, i) => [id, this.items[i]]))
    const { id: getId, empty } = this.options
    this.items = [...items]
    this.ids = items.map((item, i) => getId?.(item) ?? i)
    this.updateRows(previousItems)
    if (empty) this.owner.reveal(items.length === 0, empty)
    if (this.list instanceof QVListView) this.fillList(this.list, fromStart)
    else this.fillGrid(this.list, fromStart || this.isFirstShow)
    this.isFirstShow = false
  }

  /** The row of an item, or null if the grid has not created it yet. */
  getRow(id: TileId) {
    return this.rows.get(id) ?? null
  }

  getRows(): Iterable<Row> {
    return this.rows.values()
  }

  /** Updates the existing rows, and removes those whose item is gone or was replaced. */
  private updateRows(previousItems: ReadonlyMap<TileId, Item | undefined>) {
    const indexes = new Map(this.ids.map((id, i) => [id, i]))
    const { fill } = this.options
    for (const [id, row] of [...this.rows]) {
      const index = indexes.get(id) ?? -1
      const item = this.items[index]
      const hasChanged = item !== previousItems.get(id)
      if (item === undefined) this.removeRow(id, row)
      else if (fill) fill(row, item, index)
      else if (hasChanged) this.removeRow(id, row)
    }
  }

  private removeRow(id: TileId, row: Row) {
    this.rows.delete(id)
    if (this.list instanceof QVListView) row.dispose()
    else this.list.removeItemById(id)
  }

  private makeRow(index: number) {
    const item = this.items[index]
    const id = this.ids[index]
    if (item === undefined || id === undefined) return null
    const row = this.options.make(item, index)
    this.options.fill?.(row, item, index)
    this.rows.set(id, row)
    return row
  }

  private fillList(list: QVListView<Row>, fromStart: boolean) {
    list.removeAllItems()
    this.ids.forEach((id, i) => {
      const row = this.rows.get(id) ?? this.makeRow(i)
      if (!row) return
      const isNew = !row.belongsTo
      if (isNew) this.owner.own(row)
      list.pushBackItem(row)
    })
    if (fromStart) list.resetPos()
  }

  private fillGrid(tiles: QVTileContainer<Row>, fromStart: boolean) {
    const { columns = 1, size } = this.options
    const first = size ? null : tiles.createItemByIndex(0)
    const [width, height] = size ?? [first?.width ?? 0, first?.height ?? 0]
    tiles.setFormat(columns, this.items.length, { width, height }, ...this.gap, fromStart)
  }

  private get gap(): readonly [x: number, y: number] {
    const { gap = 0 } = this.options
    return typeof gap === 'number' ? [gap, gap] : gap
  }
}
