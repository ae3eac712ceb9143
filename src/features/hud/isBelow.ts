import type { Rect } from '../../engine/geometry'

/** Something lies on a part of it. */
export function isBelow({ x, y, width, height }: Readonly<Rect>, covers: readonly Rect[]) {
  return covers.some(
    cover =>
      x + width > cover.x && x < cover.x + cover.width && y + height > cover.y && y < cover.y + cover.height,
  )
}
