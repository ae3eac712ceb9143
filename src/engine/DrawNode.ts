import { Texture } from 'pixi.js'
import type { Color, Rect } from './geometry'
import { Node } from './Node'
import { Patchwork } from './Patchwork'
import { packColor } from './Picture'

interface Filling {
  rect: Readonly<Rect>
  color: number
}

/** Filled rectangles. */
export class DrawNode extends Node {
  declare readonly view: Patchwork
  private readonly fillings: Filling[] = []

  constructor() {
    super(new Patchwork())
  }

  drawRect(rect: Readonly<Rect>, color: Readonly<Color>, opacity = 255) {
    this.fillings.push({ rect: { ...rect }, color: packColor(color, opacity) })
    this.redraw()
  }

  clear() {
    this.fillings.length = 0
    this.redraw()
  }

  private redraw() {
    this.view.reset(Texture.WHITE, this.fillings.length)
    for (const { rect, color } of this.fillings) {
      this.view.addRect(rect.x, rect.y, rect.x + rect.width, rect.y + rect.height, 0, 0, 1, 1, color)
    }
  }
}
