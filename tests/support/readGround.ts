import { gameData } from '../../src/core/roots'
import { MapData } from '../../src/scene/models/MapData'

const CELL_VALUES: Record<string, number> = { '#': 0, '~': 200 }

/**
 * Makes a map from a drawing with one character per cell: '#' is blocked, behind '~' figures are half transparent, and
 * anything else is open ground.
 */
export function readGround(drawn: string) {
  const map = new MapData()
  map.gridSource = drawn
    .trim()
    .split(/\s+/)
    .map(row => Uint8Array.from(row, sign => CELL_VALUES[sign] ?? 100))
  map.width = map.gridSource[0]!.length * gameData.GRID_SIZE
  map.height = map.gridSource.length * gameData.GRID_SIZE
  map.maxBroadCountX = Math.ceil(map.width / gameData.BROAD_WIDTH)
  map.maxBroadCountY = Math.ceil(map.height / gameData.BROAD_HEIGHT)
  return map
}
