export interface Point {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

export interface Rect extends Point, Size {}

/** Each part from 0 to 255. */
export interface Color {
  r: number
  g: number
  b: number
}
