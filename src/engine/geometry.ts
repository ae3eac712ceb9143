export interface Point {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

export interface Rect extends Point, Size {}

export const overlap = (one: Readonly<Rect>, other: Readonly<Rect>) =>
  one.x + one.width > other.x &&
  one.x < other.x + other.width &&
  one.y + one.height > other.y &&
  one.y < other.y + other.height

/** Whether the points differ by at most this distance, both in x and in y. */
export const areNear = (one: Readonly<Point>, other: Readonly<Point>, distance: number) =>
  Math.abs(one.x - other.x) <= distance && Math.abs(one.y - other.y) <= distance

/** Each value is between 0 and 255. */
export interface Color {
  r: number
  g: number
  b: number
}
