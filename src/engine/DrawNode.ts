import { Texture } from 'pixi.js'
import { packColor, type TextureArea } from './Drawing'
import type { Color, Rect } from './geometry'
import { Node } from './Node'
import { QuadDrawing } from './QuadDrawing'

/** The renderer's white texture looks the same everywhere, so any area of it will do. */
const WHOLE_TEXTURE: TextureArea = { u0: 0, v0: 0, u1: 1, v1: 1 }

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
      const right = rect.x + rect.width
      const top = rect.y + rect.height
      this.view.addRect(rect.x, rect.y, right, top, WHOLE_TEXTURE, color)
    }
  }
}
