import { seededRandom } from '../../seededRandom'
import { groundSizes, type MapPlan, type Path, type Point, type Scenery, type SceneryKind } from './MapPlan'

/** The size of a grid cell in map pixels. */
export const CELL_SIZE = 40

/** The camera looks down at an angle, so vertical distances on the ground are longer than they look. */
const SLANT_FACTOR = 1.5

function distanceToPath(place: Point, { points, width }: Path) {
  let nearest = Number.POSITIVE_INFINITY
  for (let i = 0; i < points.length - 1; i++)
    nearest = Math.min(nearest, distanceToSegment(place, points[i]!, points[i + 1]!))
  return nearest - width / 2
}

function distanceToSegment(place: Point, start: Point, end: Point) {
  const segmentX = end.x - start.x
  const segmentY = (end.y - start.y) * SLANT_FACTOR
  const placeX = place.x - start.x
  const placeY = (place.y - start.y) * SLANT_FACTOR
  const lengthSquared = segmentX * segmentX + segmentY * segmentY || 1
  // Where the nearest point lies on the segment, from 0 at its start to 1 at its end
  const position = Math.min(1, Math.max(0, (placeX * segmentX + placeY * segmentY) / lengthSquared))
  return Math.hypot(placeX - segmentX * position, placeY - segmentY * position)
}

/** The distance of a point from the nearest path or clearing. It is negative if the point lies on one of them. */
export function distanceFromPaths(plan: Pick<MapPlan, 'paths' | 'clearings'>, place: Point) {
  let distance = Number.POSITIVE_INFINITY
  for (const path of plan.paths) distance = Math.min(distance, distanceToPath(place, path))
  for (const { x, y, halfWidth, halfHeight } of plan.clearings) {
    const reach = Math.hypot((place.x - x) / halfWidth, (place.y - y) / halfHeight)
    distance = Math.min(distance, (reach - 1) * halfWidth)
  }
  return distance
}

/** Whether a point lies inside a polygon: a ray from it to the right crosses the outline an odd number of times. */
export function isInside(outline: readonly Point[], { x, y }: Point) {
  let inside = false
  outline.forEach((start, index) => {
    const end = outline[(index + 1) % outline.length]!
    if (start.y > y === end.y > y) return
    const crossingX = ((end.x - start.x) * (y - start.y)) / (end.y - start.y) + start.x
    if (x < crossingX) inside = !inside
  })
  return inside
}

/** Whether a piece of scenery, with some room around it, covers a point. */
const coversPlace = ({ kind, x, y }: Scenery, place: Point, room = 0) => {
  const [halfWidth, halfDepth] = groundSizes[kind]
  return (
    halfWidth > 0 &&
    Math.abs(place.x - x) < halfWidth + room &&
    Math.abs(place.y - y) < halfDepth + room * 0.6
  )
}

/** The distance between pieces of random scenery. They stand farther apart where players can walk between them. */
const RANDOM_SCENERY_SPACING = { paths: 74, everywhere: 120 }
/** The number of shapes in which each kind of scenery is drawn. */
const VARIANT_COUNT = 3

/** All scenery of a map: what is planned, and random pieces that fill the space off the paths. */
export function placeScenery(plan: MapPlan): Scenery[] {
  const random = seededRandom(Number(plan.fileName))
  const scenery = [...plan.scenery]
  const spacing = RANDOM_SCENERY_SPACING[plan.walkable]
  // The tops of trees below the lower edge of the map are still visible.
  const lowestY = plan.height + 60
  for (let y = 20; y < lowestY; y += spacing * 0.62) {
    for (let x = 20; x < plan.width; x += spacing) {
      const place = {
        x: Math.round(x + (random() - 0.5) * spacing),
        y: Math.round(y + (random() - 0.5) * spacing * 0.6),
      }
      const kind = pickRandomScenery(plan, place, random)
      if (!kind) continue
      const piece = { kind, ...place, variant: Math.floor(random() * VARIANT_COUNT) }
      if (!hidesPlannedThing(plan, piece)) scenery.push(piece)
    }
  }
  return scenery.sort((a, b) => a.y - b.y)
}

/** Within this distance from the paths scenery is dense. Farther away some places stay empty. */
const DENSE_DISTANCE = 190
/** Far from the paths, this share of the places has no scenery. It depends on the kind of map. */
const EMPTY_SHARES = { town: 0.6, valley: 0.6, cave: 0.8 }

/** Chooses a random piece of scenery for a place, or none. */
function pickRandomScenery(plan: MapPlan, place: Point, random: () => number) {
  const kinds = plan.randomSceneryKinds(place)
  const kind = kinds[Math.floor(random() * kinds.length)]
  if (!kind) return undefined
  const [halfWidth] = groundSizes[kind]
  const distance = distanceFromPaths(plan, place)
  const isPathOnly = plan.walkable === 'paths'
  // Where players cannot leave the paths, scenery stands close to them like a wall.
  const minDistance = isPathOnly ? halfWidth * 0.75 + 10 : halfWidth + 46
  if (distance < minDistance) return undefined
  if (isPathOnly && distance > DENSE_DISTANCE && random() < EMPTY_SHARES[plan.ground]) return undefined
  return isFreeForScenery(plan, place, halfWidth) ? kind : undefined
}

/** Random scenery keeps this distance from the places of a plan. */
const MIN_PLACE_DISTANCE = 170
/** The room between random and planned scenery. */
const RANDOM_SCENERY_ROOM = 24

/** Whether random scenery can stand here: not in water, and not near planned scenery or important places. */
function isFreeForScenery(plan: MapPlan, place: Point, halfWidth: number) {
  const isNear = ({ x, y }: Point) =>
    Math.hypot(x - place.x, (y - place.y) * SLANT_FACTOR) < MIN_PLACE_DISTANCE
  return !(
    plan.places.some(isNear) ||
    plan.water.some(outline => isInside(outline, place)) ||
    plan.scenery.some(piece => coversPlace(piece, place, halfWidth + RANDOM_SCENERY_ROOM))
  )
}

/** Planned scenery that random trees may hide. */
const BACKGROUND_SCENERY: readonly SceneryKind[] = ['rampart', 'blossom', 'willow', 'rock', 'crystals']
/** A tree hides what stands up to this distance behind it, and this far to both sides. */
const CROWN = { reach: 140, halfWidth: 50 }

/** Whether a random tree or rock would hide a building, a lantern, or people in the street or at a place of the plan. */
function hidesPlannedThing(plan: MapPlan, { kind, x, y }: Scenery) {
  if (kind === 'bush') return false
  const hides = (thing: Point, halfWidth = 0, halfDepth = 0) => {
    const front = thing.y + halfDepth
    return front < y && y < front + CROWN.reach && Math.abs(x - thing.x) < halfWidth + CROWN.halfWidth
  }
  return (
    plan.places.some(place => hides(place)) ||
    plan.scenery.some(
      piece => !BACKGROUND_SCENERY.includes(piece.kind) && hides(piece, ...groundSizes[piece.kind]),
    ) ||
    isPaved(plan, { x, y: y - CROWN.reach / 2 }) ||
    isPaved(plan, { x, y: y - CROWN.reach })
  )
}

function isPaved({ paths, clearings }: MapPlan, place: Point) {
  const pavement = {
    paths: paths.filter(({ paved }) => paved),
    clearings: clearings.filter(({ paved }) => paved),
  }
  return distanceFromPaths(pavement, place) <= 0
}

const BLOCKED = 0
const WALKABLE = 100

/** Whether scenery blocks the cell with this middle. A piece that is narrower than a cell blocks the whole cell. */
const fillsCell = ({ kind, x, y }: Scenery, middle: Point) => {
  const [halfWidth] = groundSizes[kind]
  return (
    halfWidth > 0 &&
    Math.abs(middle.x - x) <= Math.max(halfWidth, CELL_SIZE / 2) &&
    Math.abs(middle.y - y) <= CELL_SIZE / 2
  )
}

/** Players cannot walk closer than this to the edge of a map. */
const BORDER_WIDTH = 60
/** The room that players leave around scenery. */
const WALKING_ROOM = 4

function isWalkable(plan: MapPlan, scenery: readonly Scenery[], place: Point) {
  const { x, y } = place
  if (x < BORDER_WIDTH || y < BORDER_WIDTH || x > plan.width - BORDER_WIDTH || y > plan.height - BORDER_WIDTH)
    return false
  const isOnPath = distanceFromPaths(plan, place) <= 0
  if (!isOnPath && plan.walkable === 'paths') return false
  if (!isOnPath && plan.water.some(outline => isInside(outline, place))) return false
  return !scenery.some(piece => coversPlace(piece, place, WALKING_ROOM) || fillsCell(piece, place))
}

/** The cells of a map, row by row: 0 is blocked, 100 is walkable. */
export function makeGrid(plan: MapPlan, scenery: readonly Scenery[]) {
  const columnCount = Math.ceil(plan.width / CELL_SIZE)
  const rowCount = Math.ceil(plan.height / CELL_SIZE)
  const rows = Array.from({ length: rowCount }, (_, row) =>
    Array.from({ length: columnCount }, (_, column) => {
      const middle = { x: (column + 0.5) * CELL_SIZE, y: (row + 0.5) * CELL_SIZE }
      return isWalkable(plan, scenery, middle) ? WALKABLE : BLOCKED
    }),
  )
  blockUnreachableCells(plan, rows)
  return rows
}

/**
 * Blocks all cells that path search cannot reach from the first place of the plan. A player who steers with the pad
 * could enter them across the corner between two blocked cells, and would be trapped there. Throws an error if a place
 * of the plan cannot be reached.
 */
export function blockUnreachableCells({ fileName, places }: MapPlan, rows: number[][]) {
  const reachable = findReachableCells(rows, places[0]!)
  rows.forEach((cells, row) => {
    cells.forEach((_, column) => {
      if (!reachable.has(`${column},${row}`)) cells[column] = BLOCKED
    })
  })
  const lost = places.filter(place => !reachable.has(cellOf(place).join()))
  if (lost.length === 0) return
  const points = lost.map(({ x, y }) => `${x}, ${y}`).join(' and ')
  throw new Error(
    `Map ${fileName}: nobody can walk to ${points}. Its plan in sandbox/content/maps needs a path there`,
  )
}

const cellOf = ({ x, y }: Point) => [Math.floor(x / CELL_SIZE), Math.floor(y / CELL_SIZE)] as const

/** The cells that can be reached from a place without diagonal steps, as texts like "column,row". */
function findReachableCells(rows: readonly (readonly number[])[], start: Point) {
  const reached = new Set<string>()
  const waiting = [cellOf(start)]
  while (waiting.length > 0) {
    const [column, row] = waiting.pop()!
    const key = `${column},${row}`
    if (reached.has(key) || !rows[row]?.[column]) continue
    reached.add(key)
    waiting.push([column + 1, row], [column - 1, row], [column, row + 1], [column, row - 1])
  }
  return reached
}
