import { Container, Graphics } from 'pixi.js'
import type { Color, Rect } from './geometry'
import { Node } from './Node'

/** Filled rectangles. */
export class DrawNode extends Node {
  private readonly drawing = new Graphics()

  constructor() {
    super(new Container())
    this.view.addChild(this.drawing)
  }

  drawRect(rect: Readonly<Rect>, color: Readonly<Color>, opacity = 255) {
    this.drawing
      .rect(rect.x, rect.y, rect.width, rect.height)
      .fill({ color: (color.r << 16) | (color.g << 8) | color.b, alpha: opacity / 255 })
  }

  clear() {
    this.drawing.clear()
  }
}
