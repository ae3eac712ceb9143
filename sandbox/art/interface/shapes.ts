import { Path2D } from '@napi-rs/canvas'
import type { Pen } from '../paint'

export type Point = readonly [x: number, y: number]

export function polygon(points: readonly Point[]) {
  const path = new Path2D()
  for (const [x, y] of points) path.lineTo(x, y)
  path.closePath()
  return path
}

/** A star with one point at the top. */
export function star(x: number, y: number, outerRadius: number, innerRadius: number, points = 5) {
  const corners = Array.from({ length: points * 2 }, (_, i): Point => {
    const angle = (Math.PI * i) / points - Math.PI / 2
    const radius = i % 2 === 0 ? outerRadius : innerRadius
    return [x + Math.cos(angle) * radius, y + Math.sin(angle) * radius]
  })
  return polygon(corners)
}

/** A star of light with four thin rays. */
export const sparkle = (x: number, y: number, size: number) => star(x, y, size, size * 0.2, 4)

/** A plus sign in the middle of a square picture. Its arms have the given length. */
export function plus({ canvas }: Pen, armLength: number) {
  const middle = canvas.width / 2
  const path = new Path2D()
  path.moveTo(middle, middle - armLength)
  path.lineTo(middle, middle + armLength)
  path.moveTo(middle - armLength, middle)
  path.lineTo(middle + armLength, middle)
  return path
}
