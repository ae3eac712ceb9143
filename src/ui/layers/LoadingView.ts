import { facade, gameData } from '../../core/roots'
import { RotationEffect } from '../common/RotationEffect'
import type { Disposable } from '../widgets/Belongings'
import { QVNode } from '../widgets/QVNode'
import { makeMask } from './mask'
import { TopLayerOrder } from './TopLayerOrder'

const MASK_OPACITY = 150
/** In degrees per frame. */
const ROTATION_SPEED = 10
/** The cover closes after this many frames, in case an answer never arrives. */
const MAX_TICKS = 600

/**
 * A cover with a spinner that blocks all touches while the client waits for the network. Several reasons can overlap.
 */
export class LoadingView extends QVNode {
  private reasons: string[] = []
  private framesLeft = 0
  private timeoutTick: Disposable | null = null

  constructor() {
    super()
    // A question that opens in the meantime hides the cover first, see `Alert.show`.
    this.addOwn(makeMask(MASK_OPACITY)).blockTouches()
    const icon = this.addOwn(new RotationEffect('effect/effect_loading.png', ROTATION_SPEED))
    icon.move(gameData.winWidth / 2, gameData.winHeight / 2)
  }

  /** Whether the cover is shown for this reason. */
  isTypeShow(type: string) {
    return this.reasons.includes(type)
  }

  /** Adds a reason to wait. The caller must check that the same reason was not added before. */
  setType(type: string) {
    this.reasons.push(type)
    if (!this.parent) facade.layerManager.topLayer.addChild(this, TopLayerOrder.networkCover)
    this.framesLeft = MAX_TICKS
    this.timeoutTick = this.eachFrame(this.tick)
  }

  tick() {
    if (--this.framesLeft >= 0) return
    this.hideType()
    this.timeoutTick = this.drop(this.timeoutTick)
  }

  /** Removes a reason to wait, or all reasons if none is given. The cover disappears with the last one. */
  hideType(type?: string) {
    this.reasons = type === undefined ? [] : this.reasons.filter(reason => reason !== type)
    if (this.reasons.length === 0) this.removeFromParent(false)
  }
}
