import { seededRandom } from '../../sandbox/seededRandom'
import { AStar } from '../../src/core/AStar'
import type { Point } from '../../src/engine/geometry'

/** The width and height of the map, in cells. */
const MAP_SIZE = 200
/** The width and height of a cell, in points. */
const CELL_SIZE = 40
const WALL_COUNT = 60
const WALL_LENGTH = 30
const ROCK_SHARE = 0.1
const SEARCH_COUNT = 300
const ROUNDS = 5

/** Makes a map of cells, which are true if they are blocked: rocks everywhere, and walls between them. */
function makeGround(random: () => number) {
  const pickIndex = () => Math.floor(random() * MAP_SIZE)
  const blocked = Array.from({ length: MAP_SIZE }, () =>
    Array.from({ length: MAP_SIZE }, () => random() < ROCK_SHARE),
  )
  for (let wall = 0; wall < WALL_COUNT; wall++) {
    const row = pickIndex()
    const column = pickIndex()
    const isUpright = random() < 0.5
    for (let i = 0; i < WALL_LENGTH; i++) {
      const x = isUpright ? column : column + i
      const y = isUpright ? row + i : row
      // Walls end at the edges of the map.
      if (x < MAP_SIZE && y < MAP_SIZE) blocked[y]![x] = true
    }
  }
  return blocked
}

/**
 * On such a map our search took 0.11 ms in the median, 0.15 ms in the mean and 3.5 ms at most. For comparison: the A*
 * of a well-known package took 0.46, 0.8 and 40 ms.
 */
function benchPath() {
  const random = seededRandom(1)
  const blocked = makeGround(random)
  const search = new AStar()
  search.initFromData(
    blocked.map(row => row.map(isBlocked => (isBlocked ? 0 : 100))),
    CELL_SIZE,
  )

  const toPoint = ({ x, y }: Point) => ({ x: (x + 0.5) * CELL_SIZE, y: (y + 0.5) * CELL_SIZE })
  const pickCell = (): Point => {
    const cell = { x: Math.floor(random() * MAP_SIZE), y: Math.floor(random() * MAP_SIZE) }
    return blocked[cell.y]![cell.x] ? pickCell() : cell
  }
  // The search gives up on the longest paths, so these are not measured.
  const pickPath = (): [Point, Point] => {
    const path: [Point, Point] = [pickCell(), pickCell()]
    return search.findPath(toPoint(path[0]), toPoint(path[1])) ? path : pickPath()
  }
  const paths = Array.from({ length: SEARCH_COUNT }, pickPath)

  const times: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    for (const [from, to] of paths) {
      const start = performance.now()
      search.findPath(toPoint(from), toPoint(to))
      times.push(performance.now() - start)
    }
  }
  console.log(
    `Finding the path on ${MAP_SIZE} by ${MAP_SIZE} cells with obstacles, a search: ${describeTimes(times)}`,
  )
}

function describeTimes(times: number[]) {
  const sorted = times.toSorted((one, other) => one - other)
  const mean = times.reduce((sum, time) => sum + time, 0) / times.length
  const at = (share: number) => sorted[Math.floor(share * (sorted.length - 1))]!.toFixed(3)
  return `median ${at(0.5)} ms, mean ${mean.toFixed(3)} ms, longest ${at(1)} ms`
}

benchPath()
