import type { Point } from '../../engine/geometry'

/** A path that ends where it begins stands for none. */
export function leadsAway(from: Readonly<Point>, path: readonly Point[]) {
  const end = path.at(-1)
  return end !== undefined && (end.x !== from.x || end.y !== from.y)
}
