import { Clip } from './clipping'
import type { Point } from './geometry'
import { Node } from './Node'

/** Clips its children to its content box. */
export class ClippingNode extends Node {
  constructor() {
    super()
    this.view.addEffect(new Clip(this.view, this))
  }

  protected override showsChildrenAt(point: Readonly<Point>) {
    const { x, y } = this.fromScene(point)
    return x >= 0 && y >= 0 && x <= this.width && y <= this.height
  }
}
