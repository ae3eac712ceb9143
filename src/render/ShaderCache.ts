import { facade } from '../core/roots'
import { type ColorProgram, grey } from '../engine/ColorProgram'
import type { PictureNode } from '../engine/PictureNode'

/** 0 shows a picture in its own colours, 1 in grey. */
type ColorKind = 0 | 1

const PROGRAM_BY_COLOR_KIND: readonly (ColorProgram | null)[] = [null, grey]

/** Frames from the last `setColor` until all waiting pictures change together. */
const DELAY_TICKS = 3

/** Turns pictures grey, and back to their own colours. */
export class ShaderCache {
  private readonly pendingKindByPicture = new Map<PictureNode, ColorKind>()
  /** Ticks until the waiting pictures get their colours. */
  private timeCount = 0

  /** All waiting pictures change together, a little later. Only the last `kind` that was set for a picture counts. */
  setColor(picture: PictureNode | null | undefined, kind: ColorKind) {
    if (!picture) return
    this.pendingKindByPicture.set(picture, kind)
    this.timeCount = DELAY_TICKS
    facade.ticker.addTick(this.setColorTick, this)
  }

  /** Cancels a change that is still waiting. Colours that are already shown stay. */
  removeColor(picture: PictureNode) {
    this.pendingKindByPicture.delete(picture)
  }

  setColorTick() {
    if (--this.timeCount > 0) return
    for (const [picture, kind] of this.pendingKindByPicture) picture.setProgram(PROGRAM_BY_COLOR_KIND[kind]!)
    this.pendingKindByPicture.clear()
    facade.ticker.removeTick(this.setColorTick, this)
  }
}
