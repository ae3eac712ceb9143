/** A point or a direction: x to the side, y up, z forward. */
export type Vec = readonly [x: number, y: number, z: number]

export const add = (a: Vec, b: Vec): Vec => [a[0] + b[0], a[1] + b[1], a[2] + b[2]]
export const subtract = (a: Vec, b: Vec): Vec => [a[0] - b[0], a[1] - b[1], a[2] - b[2]]
export const multiply = (a: Vec, k: number): Vec => [a[0] * k, a[1] * k, a[2] * k]
export const dot = (a: Vec, b: Vec) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2]
export const cross = (a: Vec, b: Vec): Vec => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
]
export const length = (a: Vec) => Math.hypot(a[0], a[1], a[2])
export const normalize = (a: Vec): Vec => multiply(a, 1 / (length(a) || 1))
export const lerp = (a: Vec, b: Vec, fraction: number): Vec =>
  add(multiply(a, 1 - fraction), multiply(b, fraction))

/** The vector whose three coordinates begin at an index of a list. */
export const vectorAt = (numbers: Float32Array, index: number): Vec => [
  numbers[index]!,
  numbers[index + 1]!,
  numbers[index + 2]!,
]

const RADIANS_PER_DEGREE = Math.PI / 180

/** Turns a point about an axis by degrees. A positive angle turns y towards z, z towards x, or x towards y. */
export const turnX = (a: Vec, degrees: number): Vec => {
  const [sin, cos] = [Math.sin(degrees * RADIANS_PER_DEGREE), Math.cos(degrees * RADIANS_PER_DEGREE)]
  return [a[0], a[1] * cos - a[2] * sin, a[1] * sin + a[2] * cos]
}
export const turnY = (a: Vec, degrees: number): Vec => {
  const [sin, cos] = [Math.sin(degrees * RADIANS_PER_DEGREE), Math.cos(degrees * RADIANS_PER_DEGREE)]
  return [a[0] * cos + a[2] * sin, a[1], a[2] * cos - a[0] * sin]
}
export const turnZ = (a: Vec, degrees: number): Vec => {
  const [sin, cos] = [Math.sin(degrees * RADIANS_PER_DEGREE), Math.cos(degrees * RADIANS_PER_DEGREE)]
  return [a[0] * cos - a[1] * sin, a[0] * sin + a[1] * cos, a[2]]
}

/** Turns a point by degrees about z, then about x, then about y. */
export const turnAboutAxes = (point: Vec, [x, y, z]: Vec) => turnY(turnX(turnZ(point, z), x), y)

/** A straight line upwards through the given heights. */
export const verticalLine = (...heights: readonly number[]) => heights.map((y): Vec => [0, y, 0])

/** A smooth curve through the points (a Catmull-Rom spline), with `steps` segments between two of them. */
export function curve(points: readonly Vec[], steps: number): Vec[] {
  const line: Vec[] = []
  for (let i = 0; i < points.length - 1; i++) {
    const from = points[i]!
    const to = points[i + 1]!
    const before = points[i - 1] ?? from
    const after = points[i + 2] ?? to
    for (let step = 0; step < steps; step++) line.push(splinePoint([before, from, to, after], step / steps))
  }
  line.push(points.at(-1)!)
  return line
}

/** A point between the second and the third of four points that follow each other on a curve. */
function splinePoint([a, b, c, d]: readonly [Vec, Vec, Vec, Vec], t: number): Vec {
  const coordinate = (k: 0 | 1 | 2) =>
    0.5 *
    (2 * b[k] +
      (c[k] - a[k]) * t +
      (2 * a[k] - 5 * b[k] + 4 * c[k] - d[k]) * t * t +
      (3 * b[k] - a[k] - 3 * c[k] + d[k]) * t * t * t)
  return [coordinate(0), coordinate(1), coordinate(2)]
}
