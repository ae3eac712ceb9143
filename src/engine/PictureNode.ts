import type { ColorProgram } from './ColorProgram'
import { AS_IT_IS, type Drawing } from './Drawing'
import { engine } from './engine'
import type { Frame } from './Frame'
import { Node } from './Node'
import { report } from './report'

/** What shows a frame. */
export abstract class PictureNode extends Node {
  declare readonly view: Drawing
  /** What is reported before the name of a frame that is not there. */
  protected abstract readonly complaint: string
  private shown: Frame | null = null

  /** A frame, or the name of one in the frame cache. A missing one is reported and the old picture stays. */
  setSpriteFrame(frame: Frame | string | null | undefined) {
    const next = typeof frame === 'string' ? engine.frames.get(frame) : frame
    if (!next) {
      report(`${this.complaint}${frame ?? ''}`)
      return
    }
    if (next === this.shown) return
    this.shown = next
    this.onFrameChange(next)
  }

  /** A whole picture file that is in memory. */
  setTexture(path: string) {
    this.setSpriteFrame(engine.textures.get(path) ?? path)
  }

  getSpriteFrame() {
    return this.shown
  }

  /** Under a program the picture leaves its own colour and opacity out; without one it shows them again. */
  setProgram(program: ColorProgram | null) {
    this.view.program = program?.id ?? AS_IT_IS
    this.onColorChange()
  }

  protected abstract onFrameChange(frame: Frame): void
}
