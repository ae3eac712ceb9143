import type { Point } from '../../../src/engine/geometry'

/** Clients are told what happens in their own region and in the eight around it, and forget the rest. */
const REGION = { width: 500, height: 300 }

export function distance(a: Readonly<Point>, b: Readonly<Point>) {
  return Math.hypot(a.x - b.x, a.y - b.y)
}

/** Whether a client at one point is told what happens at the other. */
export function isInSight(a: Readonly<Point>, b: Readonly<Point>) {
  return (
    Math.abs(Math.floor(a.x / REGION.width) - Math.floor(b.x / REGION.width)) <= 1 &&
    Math.abs(Math.floor(a.y / REGION.height) - Math.floor(b.y / REGION.height)) <= 1
  )
}

export function isSameRegion(a: Readonly<Point>, b: Readonly<Point>) {
  return (
    Math.floor(a.x / REGION.width) === Math.floor(b.x / REGION.width) &&
    Math.floor(a.y / REGION.height) === Math.floor(b.y / REGION.height)
  )
}

/** The point at this distance from the first one, in the direction of the second. */
export function pointTowards(from: Readonly<Point>, to: Readonly<Point>, length: number): Point {
  const whole = distance(from, to) || 1
  return { x: from.x + ((to.x - from.x) * length) / whole, y: from.y + ((to.y - from.y) * length) / whole }
}
