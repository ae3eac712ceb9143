import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { ByteArray } from '../../net/ByteArray'

/** Where one can walk on a map, in cells of 40 pixels, and how large it is. */
export class MapData {
  /** The file's own number, which nothing needs. */
  path = 0
  width = 0
  height = 0
  /** How many regions there are across and down; the server tells of what happens around a player region by region. */
  maxBroadCountX = 0
  maxBroadCountY = 0
  /** Rows from top to bottom, each of `CommonStaticType.mapBlock_…`. */
  gridSource: readonly Uint8Array[] = []

  initData(bytes: ByteArray) {
    this.path = bytes.readInt()
    this.width = bytes.readInt()
    this.height = bytes.readInt()
    const columns = bytes.readShort()
    const rows = bytes.readShort()
    const cells = bytes.getBuffer().subarray(bytes.getPosition())
    if (cells.length < columns * rows) throw new RangeError(`a map of ${columns} by ${rows} cells is cut off`)
    this.gridSource = Array.from({ length: rows }, (_, row) =>
      cells.subarray(row * columns, (row + 1) * columns),
    )
    this.maxBroadCountX = Math.ceil(this.width / gameData.BROAD_WIDTH)
    this.maxBroadCountY = Math.ceil(this.height / gameData.BROAD_HEIGHT)
  }

  /** Of the cell under a point; there is no ground outside of the map. */
  getValue(sceneX: number, sceneY: number): number {
    const row = this.gridSource[Math.floor(sceneY / gameData.GRID_SIZE)]
    return row?.[Math.floor(sceneX / gameData.GRID_SIZE)] ?? CommonStaticType.mapBlock_empty
  }
}
