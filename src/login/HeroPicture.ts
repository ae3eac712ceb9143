import { ColorType } from '../data/ColorType'
import { PropController } from '../ui/common/PropController'
import { PropInfo, StepType } from '../ui/common/PropInfo'
import type { QVSprite } from '../ui/widgets/QVSprite'

const CHOSEN_SCALE = 1
const UNCHOSEN_SCALE = 0.8
const SCALE_PER_FRAME = 0.02

/**
 * The picture of a career, for creating a role. The chosen one grows and is bright, the other one shrinks and is dark.
 */
export class HeroPicture {
  private readonly grow: PropController
  private readonly shrink: PropController

  constructor(readonly image: QVSprite) {
    this.grow = makeTween(image, UNCHOSEN_SCALE, CHOSEN_SCALE, SCALE_PER_FRAME)
    this.shrink = makeTween(image, CHOSEN_SCALE, UNCHOSEN_SCALE, -SCALE_PER_FRAME)
  }

  setChosen(isChosen: boolean) {
    this.image.color = isChosen ? ColorType.white : ColorType.smoke
    if (isChosen) {
      this.shrink.pEnd()
      this.grow.pStart()
    } else {
      this.grow.pEnd()
      this.shrink.pStart()
    }
  }

  dispose() {
    this.grow.dispose()
    this.shrink.dispose()
  }
}

function makeTween(image: QVSprite, from: number, to: number, speed: number) {
  const frameLimit = 0
  const acceleration = 0
  const tween = new PropController()
  tween.setInfo([new PropInfo(image, StepType.scale, frameLimit, from, to, speed, acceleration)])
  return tween
}
