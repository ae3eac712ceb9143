import type { Point } from '../../engine/geometry'

/** For an object that stands still the server may send a path that ends where it begins. */
export function leadsSomewhere(from: Readonly<Point>, path: readonly Point[]) {
  const end = path.at(-1)
  return end !== undefined && (end.x !== from.x || end.y !== from.y)
}
