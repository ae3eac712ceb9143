import { seededRandom } from '../../seededRandom'
import { type MapPlan, type Point, type Thing, things, type Way } from './MapPlan'

/** The size of a grid cell in map pixels. */
export const CELL = 40

/** The camera looks down at an angle, so vertical distances on the ground are longer than they look. */
const SLANT = 1.5

function distanceToWay(place: Point, { points, width }: Way) {
  let nearest = Number.POSITIVE_INFINITY
  for (let i = 0; i < points.length - 1; i++)
    nearest = Math.min(nearest, distanceToSegment(place, points[i]!, points[i + 1]!))
  return nearest - width / 2
}

function distanceToSegment(place: Point, start: Point, end: Point) {
  const dx = end.x - start.x
  const dy = (end.y - start.y) * SLANT
  const px = place.x - start.x
  const py = (place.y - start.y) * SLANT
  // Where the nearest point lies on the segment, from 0 at its start to 1 at its end
  const position = Math.min(1, Math.max(0, (px * dx + py * dy) / (dx * dx + dy * dy || 1)))
  return Math.hypot(px - dx * position, py - dy * position)
}

/** The distance of a point from the nearest way or round. It is negative if the point lies on one of them. */
export function outside(plan: MapPlan, place: Point) {
  let distance = Number.POSITIVE_INFINITY
  for (const way of plan.ways) distance = Math.min(distance, distanceToWay(place, way))
  for (const { x, y, half, deep } of plan.rounds) {
    const reach = Math.hypot((place.x - x) / half, (place.y - y) / deep)
    distance = Math.min(distance, (reach - 1) * half)
  }
  return distance
}

/** Whether a point lies inside a polygon. */
export function isInside(outline: readonly Point[], { x, y }: Point) {
  let inside = false
  outline.forEach((a, index) => {
    const b = outline[(index + 1) % outline.length]!
    if (a.y > y !== b.y > y && x < ((b.x - a.x) * (y - a.y)) / (b.y - a.y) + a.x) inside = !inside
  })
  return inside
}

/** Whether a thing, with some room around it, covers a point. */
const covers = ({ kind, x, y }: Thing, place: Point, room = 0) => {
  const [half, deep] = things[kind]
  return half > 0 && Math.abs(place.x - x) < half + room && Math.abs(place.y - y) < deep + room * 0.6
}

/** Within this distance from the paths scenery is dense. */
const DENSE_DISTANCE = 190
/** Random scenery keeps this distance from the places of a plan. */
const PLACE_DISTANCE = 170

/** All scenery of a map: the planned things, and random ones that fill the space off the paths. */
export function standing(plan: MapPlan): Thing[] {
  const random = seededRandom(Number(plan.path))
  const all = [...plan.things]
  const isWild = plan.open === 'ways'
  const step = isWild ? 74 : 120
  for (let y = 20; y < plan.height + 60; y += step * 0.62) {
    for (let x = 20; x < plan.width; x += step) {
      const place = {
        x: Math.round(x + (random() - 0.5) * step),
        y: Math.round(y + (random() - 0.5) * step * 0.6),
      }
      const kinds = plan.wild(place)
      const kind = kinds[Math.floor(random() * kinds.length)]
      if (!kind) continue
      const [half] = things[kind]
      const distance = outside(plan, place)
      if (distance < (isWild ? half * 0.75 + 10 : half + 46)) continue
      const gapRate = plan.ground === 'cave' ? 0.8 : 0.6
      if (isWild && distance > DENSE_DISTANCE && random() < gapRate) continue
      if (isFree(plan, place, half)) all.push({ kind, ...place, form: Math.floor(random() * 3) })
    }
  }
  return all.sort((a, b) => a.y - b.y)
}

/** Whether random scenery can stand here: not in water, and not near planned things or important places. */
function isFree(plan: MapPlan, place: Point, half: number) {
  const isNear = ({ x, y }: Point) => Math.hypot(x - place.x, (y - place.y) * SLANT) < PLACE_DISTANCE
  return !(
    plan.places.some(isNear) ||
    plan.water.some(outline => isInside(outline, place)) ||
    plan.things.some(thing => covers(thing, place, half + 24))
  )
}

const BLOCKED = 0
const OPEN = 100

/** Whether a thing blocks the cell with this middle. Things narrower than a cell block the whole cell. */
const fillsCell = ({ kind, x, y }: Thing, middle: Point) => {
  const [half] = things[kind]
  return half > 0 && Math.abs(middle.x - x) <= Math.max(half, CELL / 2) && Math.abs(middle.y - y) <= CELL / 2
}

/** Players cannot walk closer than this to the edge of a map. */
const BORDER = 60

function isWalkable(plan: MapPlan, all: readonly Thing[], place: Point) {
  const { x, y } = place
  if (x < BORDER || y < BORDER || x > plan.width - BORDER || y > plan.height - BORDER) return false
  const isOnPath = outside(plan, place) <= 0
  if (!isOnPath && plan.open === 'ways') return false
  if (!isOnPath && plan.water.some(outline => isInside(outline, place))) return false
  return !all.some(thing => covers(thing, place, 4) || fillsCell(thing, place))
}

/** The cells of a map, row by row: 0 is blocked, 100 is walkable. */
export function gridOf(plan: MapPlan, all: readonly Thing[]) {
  const columnCount = Math.ceil(plan.width / CELL)
  const rowCount = Math.ceil(plan.height / CELL)
  const rows = Array.from({ length: rowCount }, (_, row) =>
    Array.from({ length: columnCount }, (_, column) => {
      const middle = { x: (column + 0.5) * CELL, y: (row + 0.5) * CELL }
      return isWalkable(plan, all, middle) ? OPEN : BLOCKED
    }),
  )
  closePockets(plan, rows)
  return rows
}

/**
 * Blocks all cells that path search cannot reach from the first place of the plan. A player who steers with the pad could
 * enter them across the corner between two blocked cells, and would be trapped there. Throws an error if a place of the plan
 * cannot be reached.
 */
export function closePockets({ path, places }: MapPlan, rows: number[][]) {
  const reachable = findReachableCells(rows, places[0]!)
  rows.forEach((cells, row) => {
    cells.forEach((_, column) => {
      if (!reachable.has(`${column},${row}`)) cells[column] = BLOCKED
    })
  })
  const lost = places.filter(place => !reachable.has(cellOf(place).join()))
  if (lost.length === 0) return
  throw new Error(`Map ${path}: nobody can walk to ${lost.map(({ x, y }) => `${x}, ${y}`).join(' and ')}`)
}

const cellOf = ({ x, y }: Point) => [Math.floor(x / CELL), Math.floor(y / CELL)] as const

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
