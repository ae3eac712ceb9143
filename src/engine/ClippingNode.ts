import { Container, Graphics } from 'pixi.js'
import type { Rect } from './geometry'
import { Node } from './Node'

/** Shows of what stands in it only what lies in its content box, or in a rectangle of its own. */
export class ClippingNode extends Node {
  private readonly stencil = new Graphics()
  private ownRect: Readonly<Rect> | null = null

  constructor() {
    super(new Container())
    this.view.addChild(this.stencil)
    this.view.mask = this.stencil
  }

  get clippingRect(): Readonly<Rect> {
    return this.ownRect ?? { x: 0, y: 0, width: this.width, height: this.height }
  }

  /** Without a rectangle the content box is what is seen. */
  setClippingRect(rect: Readonly<Rect> | null) {
    this.ownRect = rect
    this.redraw()
  }

  override setContentSize(width: number, height: number) {
    super.setContentSize(width, height)
    this.redraw()
  }

  private redraw() {
    const { x, y, width, height } = this.clippingRect
    this.stencil.clear().rect(x, y, width, height).fill(0xffffff)
  }
}
