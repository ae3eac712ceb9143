import type { Point, Rect, Size } from '../../engine/geometry'

/** Decides which part of the map the window shows. It follows a point, and never looks beyond the edge of the map. */
export class Camera {
  private readonly mapRect: Rect
  private readonly viewRect: Rect
  /** The dead zone in the middle of the view: while the point stays in here, the view does not move. */
  private readonly moveRect: Rect
  private readonly focusPoint: Point

  constructor(
    mapSize: Readonly<Size>,
    focusPoint: Readonly<Point>,
    moveSize: Readonly<Size>,
    viewSize: Readonly<Size>,
  ) {
    this.mapRect = { x: 0, y: 0, width: mapSize.width, height: mapSize.height }
    this.moveRect = { x: 0, y: 0, width: moveSize.width, height: moveSize.height }
    this.viewRect = { x: 0, y: 0, width: viewSize.width, height: viewSize.height }
    this.focusPoint = { x: focusPoint.x, y: focusPoint.y }
  }

  getMapRect(): Readonly<Rect> {
    return this.mapRect
  }

  setMapRect({ x, y, width, height }: Readonly<Rect>) {
    Object.assign(this.mapRect, { x, y, width, height })
  }

  getViewRect(): Readonly<Rect> {
    return this.viewRect
  }

  setFocusPoint({ x, y }: Readonly<Point>) {
    const { focusPoint, viewRect, moveRect } = this
    focusPoint.x = x
    focusPoint.y = y
    viewRect.x += distanceOutside(x, moveRect.x, moveRect.width)
    viewRect.y += distanceOutside(y, moveRect.y, moveRect.height)
    this.resetViewRect()
  }

  /**
   * Keeps the view inside the map, and centres the dead zone in it. A map that is smaller than the window ends at the
   * window's right and lower edge.
   */
  resetViewRect() {
    const { mapRect, viewRect, moveRect } = this
    const maxX = mapRect.x + mapRect.width - viewRect.width
    const maxY = mapRect.y + mapRect.height - viewRect.height
    viewRect.x = Math.min(Math.max(viewRect.x, mapRect.x), maxX)
    viewRect.y = Math.min(Math.max(viewRect.y, mapRect.y), maxY)
    moveRect.x = viewRect.x + (viewRect.width - moveRect.width) / 2
    moveRect.y = viewRect.y + (viewRect.height - moveRect.height) / 2
  }
}

/** How far the value lies outside the range: negative before it, positive behind it. */
function distanceOutside(value: number, start: number, length: number) {
  const end = start + length
  if (value < start) return value - start
  return value > end ? value - end : 0
}
