import { gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { showEffect } from '../ui/common/showEffect'
import { QVNode } from '../ui/widgets/QVNode'

const FRAMES_PER_STEP = 16
const STEP = 40

/** Foot prints that are left one after the other, as somebody would leave them who wears that stage. */
export class FootShowEffect extends QVNode {
  private readonly effectId: number
  private frames = 0
  /** The place of the last print. */
  private index = 0

  constructor(
    star: number,
    private readonly count = 6,
  ) {
    super()
    const stage = gameData.allTemplates.advanceTemplateList.getStageInfo(CommonStaticType.style_Foot, star)
    this.effectId = Number(stage?.figureId ?? 0)
    this.eachFrame(this.tick)
  }

  private tick() {
    if (++this.frames < FRAMES_PER_STEP) return
    this.frames = 0
    this.index++
    showEffect(this, this, this.effectId, { x: STEP * this.index })
    if (this.index >= this.count) this.index = 0
  }
}
