import { Path2D } from '@napi-rs/canvas'
import type { Pen } from './paint'

export type Point = readonly [x: number, y: number]

/** A line from point to point. */
export function line(start: Point, ...others: readonly Point[]) {
  const path = new Path2D()
  path.moveTo(...start)
  for (const point of others) path.lineTo(...point)
  return path
}

export function polygon(points: readonly Point[]) {
  const path = new Path2D()
  for (const point of points) path.lineTo(...point)
  path.closePath()
  return path
}

export function roundRect(x: number, y: number, width: number, height: number, radius: number) {
  const path = new Path2D()
  path.roundRect(x, y, width, height, radius)
  return path
}

export function circle(x: number, y: number, radius: number) {
  const path = new Path2D()
  path.arc(x, y, radius, 0, Math.PI * 2)
  return path
}

/** An ellipse around the middle (x, y), turned by an angle. */
export function ellipse(x: number, y: number, radiusX: number, radiusY: number, turn = 0) {
  const path = new Path2D()
  path.ellipse(x, y, radiusX, radiusY, turn, 0, Math.PI * 2)
  return path
}

/** A rounded rectangle that fills the picture, except for a margin. */
export function insetRect({ canvas }: Pen, margin: number, radius: number) {
  return roundRect(margin, margin, canvas.width - margin * 2, canvas.height - margin * 2, radius)
}

/** A circle that fills a square picture, except for a margin. */
export function insetCircle({ canvas }: Pen, margin: number) {
  const middle = canvas.width / 2
  return circle(middle, middle, middle - margin)
}

/** A point on a circle around the origin. The angle is in radians. */
export const pointOnCircle = (angle: number, radius: number): Point => [
  Math.cos(angle) * radius,
  Math.sin(angle) * radius,
]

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

/** The dark half of a yin-yang sign around the origin. */
export function yinYangHalf(radius: number) {
  const half = radius / 2
  const path = new Path2D()
  path.arc(0, 0, radius, -Math.PI / 2, Math.PI / 2)
  path.arc(0, half, half, Math.PI / 2, -Math.PI / 2, true)
  path.arc(0, -half, half, Math.PI / 2, -Math.PI / 2)
  return path
}
