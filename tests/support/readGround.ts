import { gameData } from '../../src/core/roots'
import { MapData } from '../../src/scene/models/MapData'

const VALUES: Record<string, number> = { '#': 0, '~': 200 }

/** The ground of a map as a test draws it, a sign for each cell: '#' is blocked, and behind '~' one is half seen. */
export function readGround(drawn: string) {
  const map = new MapData()
  map.gridSource = drawn
    .trim()
    .split(/\s+/)
    .map(row => Uint8Array.from(row, sign => VALUES[sign] ?? 100))
  map.width = map.gridSource[0]!.length * gameData.GRID_SIZE
  map.height = map.gridSource.length * gameData.GRID_SIZE
  map.maxBroadCountX = Math.ceil(map.width / gameData.BROAD_WIDTH)
  map.maxBroadCountY = Math.ceil(map.height / gameData.BROAD_HEIGHT)
  return map
}
