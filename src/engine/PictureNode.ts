import type { ColorProgram } from './ColorProgram'
import { type Drawing, PLAIN_PROGRAM } from './Drawing'
import { engine } from './engine'
import type { Frame } from './Frame'
import { Node } from './Node'
import { report } from './report'

/** Base class of nodes that show a frame. */
export abstract class PictureNode extends Node {
  declare readonly view: Drawing
  /** Reported together with the name of a frame that is not in the cache. */
  protected abstract readonly missingFrameMessage: string
  private currentFrame: Frame | null = null

  /** Takes a frame, or the name of one in the frame cache. A missing frame is reported, and the old picture stays. */
  setSpriteFrame(frame: Frame | string | null | undefined) {
    const next = typeof frame === 'string' ? engine.frames.get(frame) : frame
    if (!next) {
      report(`${this.missingFrameMessage}${frame ?? ''}`)
      return
    }
    if (next === this.currentFrame) return
    this.currentFrame = next
    this.onFrameChange(next)
  }

  /** Shows a whole picture file from the texture cache. */
  setTexture(path: string) {
    this.setSpriteFrame(engine.textures.get(path) ?? path)
  }

  getSpriteFrame() {
    return this.currentFrame
  }

  /** Draws the picture with a colour program such as `grey`, or normally again. */
  setProgram(program: ColorProgram | null) {
    this.view.program = program?.id ?? PLAIN_PROGRAM
    this.onColorChange()
  }

  protected abstract onFrameChange(frame: Frame): void
}
