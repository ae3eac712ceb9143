import { ColorMatrixFilter } from 'pixi.js'
import type { ColorProgram } from './ColorProgram'
import { engine } from './engine'
import type { Frame } from './Frame'
import { Node } from './Node'
import { Picture } from './Picture'
import { report } from './report'

/** Shows one picture at its own size. */
export class Sprite extends Node {
  declare readonly view: Picture
  private shown: Frame | null = null

  constructor(frame?: Frame | string) {
    super(new Picture(), { x: 0.5, y: 0.5 })
    if (frame !== undefined) this.setSpriteFrame(frame)
  }

  /** A frame, or the name of one in the frame cache. A missing one is reported and the old picture stays. */
  setSpriteFrame(frame: Frame | string | null | undefined) {
    const next = typeof frame === 'string' ? engine.frames.get(frame) : frame
    if (!next) {
      report(`frame为空${frame ?? ''}`)
      return
    }
    if (next === this.shown) return
    this.shown = next
    this.view.texture = next.texture
    this.setContentSize(next.width, next.height)
  }

  /** A whole picture file that is in memory. */
  setTexture(path: string) {
    this.setSpriteFrame(engine.textures.get(path) ?? undefined)
  }

  getSpriteFrame() {
    return this.shown
  }

  /** Without a program the picture shows its own colours again. */
  setProgram(program: ColorProgram | null) {
    if (!program) {
      this.view.filters = []
      return
    }
    const [a, b, c, d, e, f, g, h, i] = program.matrix as [
      number,
      number,
      number,
      number,
      number,
      number,
      number,
      number,
      number,
    ]
    const filter = new ColorMatrixFilter()
    filter.matrix = [a, b, c, 0, 0, d, e, f, 0, 0, g, h, i, 0, 0, 0, 0, 0, 1, 0]
    this.view.filters = [filter]
  }

  protected override onColorChange() {
    this.view.setColor(this.color, this.opacity)
  }
}
