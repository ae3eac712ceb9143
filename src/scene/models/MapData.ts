import { gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { ByteArray } from '../../net/ByteArray'

/** The size of a map and its walkable cells, of 40 pixels each. */
export class MapData {
  /** A number in the file that nothing uses. */
  path = 0
  width = 0
  height = 0
  /** How many regions there are across and down. Players are told only of their own region and those around it. */
  maxBroadCountX = 0
  maxBroadCountY = 0
  /** Rows from top to bottom. Each cell is one of `CommonStaticType.mapBlock_…`. */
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

  /** The cell under a point. Nothing outside the map is walkable. */
  getValue(sceneX: number, sceneY: number): number {
    const row = this.gridSource[Math.floor(sceneY / gameData.GRID_SIZE)]
    return row?.[Math.floor(sceneX / gameData.GRID_SIZE)] ?? CommonStaticType.mapBlock_empty
  }
}
