import { gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { showEffect } from '../ui/common/showEffect'
import { QVNode } from '../ui/widgets/QVNode'

const FRAMES_PER_PRINT = 16
const PRINT_DISTANCE = 40

/** Shows the footprints (足迹) of an upgrade stage as a trail, one after the other and then from the start again. */
export class FootShowEffect extends QVNode {
  private readonly effectId: number
  private framesSincePrint = 0
  /** How many prints the current trail has. */
  private printCount = 0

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
    if (++this.framesSincePrint < FRAMES_PER_PRINT) return
    this.framesSincePrint = 0
    this.printCount++
    showEffect(this, this, this.effectId, { x: PRINT_DISTANCE * this.printCount })
    if (this.printCount >= this.count) this.printCount = 0
  }
}
