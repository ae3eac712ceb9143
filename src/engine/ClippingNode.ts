import { Clip } from './clipping'
import type { Point, Rect } from './geometry'
import { Node } from './Node'

/** Shows of what stands in it only what lies in its content box, or in a rectangle of its own. */
export class ClippingNode extends Node {
  private ownRect: Readonly<Rect> | null = null

  constructor() {
    super()
    this.view.addEffect(new Clip(this.view, () => this.clippingRect))
  }

  get clippingRect(): Readonly<Rect> {
    return this.ownRect ?? { x: 0, y: 0, width: this.width, height: this.height }
  }

  /** Without a rectangle the content box is what is seen. */
  setClippingRect(rect: Readonly<Rect> | null) {
    this.ownRect = rect
  }

  protected override showsAt(point: Readonly<Point>) {
    const { x, y, width, height } = this.clippingRect
    const place = this.fromScene(point)
    return place.x >= x && place.y >= y && place.x <= x + width && place.y <= y + height
  }
}
