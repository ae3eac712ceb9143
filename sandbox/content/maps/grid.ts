import { dice } from '../../dice'
import { type MapPlan, type Point, type Thing, things, type Way } from './MapPlan'

export const CELL = 40

function distanceToWay({ x, y }: Point, { points, width }: Way) {
  let nearest = Number.POSITIVE_INFINITY
  for (let i = 0; i < points.length - 1; i++) {
    const [a, b] = [points[i]!, points[i + 1]!]
    // The ground is seen at a slant, so ways are narrower from top to bottom.
    const [dx, dy] = [b.x - a.x, (b.y - a.y) * 1.5]
    const [px, py] = [x - a.x, (y - a.y) * 1.5]
    const along = Math.min(1, Math.max(0, (px * dx + py * dy) / (dx * dx + dy * dy || 1)))
    nearest = Math.min(nearest, Math.hypot(px - dx * along, py - dy * along))
  }
  return nearest - width / 2
}

/** How far a point lies outside of all ways and rounds; below 0 it lies on one. */
export function outside(plan: MapPlan, place: Point) {
  let distance = Number.POSITIVE_INFINITY
  for (const way of plan.ways) distance = Math.min(distance, distanceToWay(place, way))
  for (const { x, y, half, deep } of plan.rounds) {
    const reach = Math.hypot((place.x - x) / half, (place.y - y) / deep)
    distance = Math.min(distance, (reach - 1) * half)
  }
  return distance
}

export function isInside(outline: readonly Point[], { x, y }: Point) {
  let inside = false
  outline.forEach((a, index) => {
    const b = outline[(index + 1) % outline.length]!
    if (a.y > y !== b.y > y && x < ((b.x - a.x) * (y - a.y)) / (b.y - a.y) + a.x) inside = !inside
  })
  return inside
}

const covers = ({ kind, x, y }: Thing, place: Point, room = 0) => {
  const [half, deep] = things[kind]
  return half > 0 && Math.abs(place.x - x) < half + room && Math.abs(place.y - y) < deep + room * 0.6
}

/** Everything that stands on the map: what is planned, and what grows in the wild between. */
export function standing(plan: MapPlan): Thing[] {
  const random = dice(Number(plan.path))
  const all = [...plan.things]
  const step = plan.open === 'ways' ? 74 : 120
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
      const room = plan.open === 'ways' ? half * 0.75 + 10 : half + 46
      const away = outside(plan, place)
      if (away < room) continue
      // The edge of the wild is dense; behind it the land opens again.
      if (plan.open === 'ways' && away > 190 && random() < (plan.ground === 'cave' ? 0.8 : 0.6)) continue
      if (plan.places.some(other => Math.hypot(other.x - place.x, (other.y - place.y) * 1.5) < 170)) continue
      if (plan.water.some(outline => isInside(outline, place))) continue
      if (plan.things.some(thing => covers(thing, place, half + 24))) continue
      all.push({ kind, ...place, form: Math.floor(random() * 3) })
    }
  }
  return all.sort((a, b) => a.y - b.y)
}

const BLOCKED = 0
const OPEN = 100

/** What is thinner than a cell takes the one in which it stands. */
const standsIn = ({ kind, x, y }: Thing, middle: Point) => {
  const [half] = things[kind]
  return half > 0 && Math.abs(middle.x - x) <= Math.max(half, CELL / 2) && Math.abs(middle.y - y) <= CELL / 2
}

function cellValue(plan: MapPlan, all: readonly Thing[], place: Point) {
  const border = 60
  if (place.x < border || place.y < border || place.x > plan.width - border || place.y > plan.height - border)
    return BLOCKED
  const away = outside(plan, place)
  if (plan.open === 'ways' && away > 0) return BLOCKED
  if (away > 0 && plan.water.some(outline => isInside(outline, place))) return BLOCKED
  return all.some(thing => covers(thing, place, 4) || standsIn(thing, place)) ? BLOCKED : OPEN
}

/** The walkable cells, row by row, as the client reads them. */
export function gridOf(plan: MapPlan, all: readonly Thing[]) {
  const [across, down] = [Math.ceil(plan.width / CELL), Math.ceil(plan.height / CELL)]
  const rows = Array.from({ length: down }, (_, row) =>
    Array.from({ length: across }, (_, column) =>
      cellValue(plan, all, { x: (column + 0.5) * CELL, y: (row + 0.5) * CELL }),
    ),
  )
  closePockets(plan, rows)
  return rows
}

/**
 * The pad steps across a corner where no way leads: whoever came into a pocket so would not be led out again. A map on
 * which somebody is walled in must not be built.
 */
export function closePockets({ path, places }: MapPlan, rows: number[][]) {
  const cellOf = ({ x, y }: Point) => [Math.floor(x / CELL), Math.floor(y / CELL)] as const
  const reached = new Set<string>()
  const waiting = [cellOf(places[0]!)]
  while (waiting.length > 0) {
    const [column, row] = waiting.pop()!
    const key = `${column},${row}`
    if (reached.has(key) || !rows[row]?.[column]) continue
    reached.add(key)
    waiting.push([column + 1, row], [column - 1, row], [column, row + 1], [column, row - 1])
  }
  rows.forEach((cells, row) => {
    cells.forEach((_, column) => {
      if (!reached.has(`${column},${row}`)) cells[column] = BLOCKED
    })
  })
  const lost = places.filter(place => !reached.has(cellOf(place).join()))
  if (lost.length === 0) return
  throw new Error(`Map ${path}: nobody can walk to ${lost.map(({ x, y }) => `${x}, ${y}`).join(' and ')}`)
}
