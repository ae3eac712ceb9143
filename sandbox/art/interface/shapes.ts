import { Path2D } from '@napi-rs/canvas'

/** A star with one point at the top. */
export function star(x: number, y: number, outer: number, inner: number, points = 5) {
  const path = new Path2D()
  for (let i = 0; i < points * 2; i++) {
    const angle = (Math.PI * i) / points - Math.PI / 2
    const radius = i % 2 === 0 ? outer : inner
    path.lineTo(x + Math.cos(angle) * radius, y + Math.sin(angle) * radius)
  }
  path.closePath()
  return path
}

/** A plus sign with its middle at (c, c). */
export function plus(c: number, reach: number) {
  const path = new Path2D()
  path.moveTo(c, c - reach)
  path.lineTo(c, c + reach)
  path.moveTo(c - reach, c)
  path.lineTo(c + reach, c)
  return path
}
