import { ColorType } from '../data/ColorType'
import { PropController } from '../ui/common/PropController'
import { PropInfo } from '../ui/common/PropInfo'
import type { QVSprite } from '../ui/widgets/QVSprite'

const NEAR = 1
const FAR = 0.8
const PACE = 0.02
/** The kind of a step that scales. */
const SCALE = 5

/** One of the heroes between whom a new player chooses: the chosen one steps forward, the other back into the shade. */
export class HeroPicture {
  private readonly grow: PropController
  private readonly shrink: PropController

  constructor(readonly image: QVSprite) {
    this.grow = makeTween(image, FAR, NEAR, PACE)
    this.shrink = makeTween(image, NEAR, FAR, -PACE)
  }

  choose(isChosen: boolean) {
    this.image.color = isChosen ? ColorType.white : ColorType.smoke
    const [start, stop] = isChosen ? [this.grow, this.shrink] : [this.shrink, this.grow]
    stop.pEnd()
    start.pStart()
  }

  dispose() {
    this.grow.dispose()
    this.shrink.dispose()
  }
}

function makeTween(image: QVSprite, from: number, to: number, pace: number) {
  const tween = new PropController()
  tween.setInfo([new PropInfo(image, SCALE, 0, from, to, pace, 0)])
  return tween
}
