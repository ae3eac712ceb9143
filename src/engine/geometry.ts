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

/** Each value is between 0 and 255. */
export interface Color {
  r: number
  g: number
  b: number
}
