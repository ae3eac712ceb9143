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

  protected override onColorChange() {
    this.view.setColor(this.color, this.opacity)
  }
}
