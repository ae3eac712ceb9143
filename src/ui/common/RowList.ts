import { QVListView } from '../widgets/QVListView'
import type { QVNode } from '../widgets/QVNode'
import { QVTileContainer, type TileId } from '../widgets/QVTileContainer'

export interface RowOptions<Item, Row extends QVNode> {
  make: (item: Item, index: number) => Row
  /** What stays the same when the item moves; without it, its place. */
  id?: (item: Item) => TileId
  /**
   * Writes an item into its row, a new one or the one that it had before. Without it, another object of the same id
   * gets a new row.
   */
  fill?: (row: Row, item: Item, index: number) => unknown
  /** Beside each other; above each other, where the list scrolls sideways. */
  columns?: number
  /** Of a row with its layout, where nothing else is said. */
  size?: readonly [width: number, height: number]
  /** Between the rows, or across and down. */
  gap?: number | readonly [x: number, y: number]
  /** The label that stands there while there is nothing to show. */
  empty?: string
}

/** Shows an array in a list of the layout. What the player sees stays where it is, whatever comes or goes. */
export class RowList<Item, Row extends QVNode = QVNode> {
  private readonly list: QVTileContainer<Row> | QVListView<Row>
  private items: readonly Item[] = []
  private ids: readonly TileId[] = []
  /** Those that exist: of a grid only what was in view. */
  private readonly rows = new Map<TileId, Row>()
  private isNew = true

  constructor(
    private readonly owner: QVNode,
    name: string,
    private readonly options: RowOptions<Item, Row>,
  ) {
    const list = owner.find(name)
    if (list instanceof QVListView) {
      this.list = list
      list.setItemsMargin(this.gap[1])
      return
    }
    if (!(list instanceof QVTileContainer)) throw new Error(`${owner.layoutName}: "${name}" is no list`)
    this.list = list as QVTileContainer<Row>
    const getId = (index: number) => this.ids[index] ?? -1
    this.list.setCallbacks(this.make, getId, this)
  }

  show(items: readonly Item[], fromStart = false) {
    const former = new Map(this.ids.map((id, i) => [id, this.items[i]]))
    const { id: getId, empty } = this.options
    this.items = [...items]
    this.ids = items.map((item, i) => getId?.(item) ?? i)
    this.update(former)
    if (empty) this.owner.reveal(items.length === 0, empty)
    if (this.list instanceof QVListView) this.stack(this.list, fromStart)
    else this.tile(this.list, fromStart || this.isNew)
    this.isNew = false
  }

  /** The row of an item, if it exists. */
  getRow(id: TileId) {
    return this.rows.get(id) ?? null
  }

  getRows(): Iterable<Row> {
    return this.rows.values()
  }

  /** Rows go whose item is gone or another one. */
  private update(former: ReadonlyMap<TileId, Item | undefined>) {
    const indexes = new Map(this.ids.map((id, i) => [id, i]))
    const { fill } = this.options
    for (const [id, row] of [...this.rows]) {
      const index = indexes.get(id)
      const item = this.items[index ?? -1]
      if (index !== undefined && item !== undefined && fill) fill(row, item, index)
      else if (item === undefined || item !== former.get(id)) this.end(id, row)
    }
  }

  private end(id: TileId, row: Row) {
    this.rows.delete(id)
    if (this.list instanceof QVListView) row.dispose()
    else this.list.removeItemById(id)
  }

  private make(index: number) {
    const item = this.items[index]
    const id = this.ids[index]
    if (item === undefined || id === undefined) return null
    const row = this.options.make(item, index)
    this.options.fill?.(row, item, index)
    this.rows.set(id, row)
    return row
  }

  private stack(list: QVListView<Row>, fromStart: boolean) {
    list.removeAllItems()
    this.ids.forEach((id, i) => {
      const row = this.rows.get(id) ?? this.make(i)
      if (row) list.pushBackItem(row.belongsTo ? row : this.owner.own(row))
    })
    if (fromStart) list.resetPos()
  }

  private tile(tiles: QVTileContainer<Row>, fromStart: boolean) {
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
