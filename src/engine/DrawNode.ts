import { Texture } from 'pixi.js'
import { packColor } from './Drawing'
import type { Color, Rect } from './geometry'
import { Node } from './Node'
import { QuadDrawing } from './QuadDrawing'

interface FilledRect {
  rect: Readonly<Rect>
  color: number
}

/** Draws filled rectangles. */
export class DrawNode extends Node {
  declare readonly view: QuadDrawing
  private readonly filledRects: FilledRect[] = []

  constructor() {
    super(new QuadDrawing())
  }

  drawRect(rect: Readonly<Rect>, color: Readonly<Color>, opacity = 255) {
    this.filledRects.push({ rect: { ...rect }, color: packColor(color, opacity) })
    this.redraw()
  }

  clear() {
    this.filledRects.length = 0
    this.redraw()
  }

  private redraw() {
    this.view.reset(Texture.WHITE, this.filledRects.length)
    for (const { rect, color } of this.filledRects) {
      this.view.addRect(rect.x, rect.y, rect.x + rect.width, rect.y + rect.height, 0, 0, 1, 1, color)
    }
  }
}
