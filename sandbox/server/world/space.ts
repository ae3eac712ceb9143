import type { Point } from '../../../src/engine/geometry'

/**
 * The size of a region of the map, in pixels. Clients are told what happens in their own region and in the eight around
 * it, and forget the rest.
 */
const REGION = { width: 500, height: 300 }

export function distance(a: Readonly<Point>, b: Readonly<Point>) {
  return Math.hypot(a.x - b.x, a.y - b.y)
}

/** Whether a client at one point is told what happens at the other. */
export function isInSight(a: Readonly<Point>, b: Readonly<Point>) {
  return (
    Math.abs(regionColumnOf(a) - regionColumnOf(b)) <= 1 && Math.abs(regionRowOf(a) - regionRowOf(b)) <= 1
  )
}

export function isSameRegion(a: Readonly<Point>, b: Readonly<Point>) {
  return regionColumnOf(a) === regionColumnOf(b) && regionRowOf(a) === regionRowOf(b)
}

const regionColumnOf = ({ x }: Readonly<Point>) => Math.floor(x / REGION.width)

const regionRowOf = ({ y }: Readonly<Point>) => Math.floor(y / REGION.height)

/** The point at this distance from the first one, in the direction of the second. */
export function pointTowards(from: Readonly<Point>, to: Readonly<Point>, length: number): Point {
  const wholeLength = distance(from, to) || 1
  return {
    x: from.x + ((to.x - from.x) * length) / wholeLength,
    y: from.y + ((to.y - from.y) * length) / wholeLength,
  }
}

export function pointAround(center: Readonly<Point>, angle: number, length: number): Point {
  return { x: center.x + Math.cos(angle) * length, y: center.y + Math.sin(angle) * length }
}

export function findNearest<T extends { readonly pos: Readonly<Point> }>(
  things: Iterable<T>,
  pos: Readonly<Point>,
  isWanted: (thing: T) => boolean,
) {
  return [...things]
    .filter(isWanted)
    .sort((one, other) => distance(one.pos, pos) - distance(other.pos, pos))[0]
}
