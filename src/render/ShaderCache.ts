import { facade } from '../core/roots'
import { type ColorProgram, grey } from '../engine/ColorProgram'
import type { PictureNode } from '../engine/PictureNode'

/** How a picture shows its colours: 0 as they are, 1 grey. */
type ColorKind = 0 | 1

const PROGRAMS: readonly (ColorProgram | null)[] = [null, grey]

/** Pictures that are on their way replace what they find, so that the colours follow a little later. */
const DELAY = 3

/** Draws pictures in grey and in their own colours again. */
export class ShaderCache {
  private readonly waiting = new Map<PictureNode, ColorKind>()
  private timeCount = 0

  /** All calls of a moment are answered together; the last one for a picture counts. */
  setColor(picture: PictureNode | null | undefined, kind: ColorKind) {
    if (!picture) return
    this.waiting.set(picture, kind)
    this.timeCount = DELAY
    facade.ticker.addTick(this.setColorTick, this)
  }

  /** Forgets what the picture still waits for; what it already shows stays. */
  removeColor(picture: PictureNode) {
    this.waiting.delete(picture)
  }

  setColorTick() {
    if (--this.timeCount > 0) return
    for (const [picture, kind] of this.waiting) picture.setProgram(PROGRAMS[kind]!)
    this.waiting.clear()
    facade.ticker.removeTick(this.setColorTick, this)
  }
}
