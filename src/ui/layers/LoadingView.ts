import { facade, gameData } from '../../core/roots'
import { RotationEffect } from '../common/RotationEffect'
import type { Disposable } from '../widgets/Belongings'
import { QVNode } from '../widgets/QVNode'
import { makeMask } from './mask'

const MASK_OPACITY = 150
/** In degrees a frame. */
const SPEED = 10
/** Above tips and notices. */
const ORDER = 100
/** An answer that takes longer is not coming. */
const MAX_TICKS = 600

/** Covers the window while the client waits for the network, as long as there is a reason for it. */
export class LoadingView extends QVNode {
  private reasons: string[] = []
  private tickCount = 0
  private ticking: Disposable | null = null

  constructor() {
    super()
    // What lies below must not be pressed twice. Who asks the player something meanwhile takes the cover off first.
    this.addOwn(makeMask(MASK_OPACITY)).blockTouches()
    const icon = this.addOwn(new RotationEffect('effect/effect_loading.png', SPEED))
    icon.move(gameData.winWidth / 2, gameData.winHeight / 2)
  }

  isTypeShow(type: string) {
    return this.reasons.includes(type)
  }

  /** Whoever calls has seen to it that the reason is new. */
  setType(type: string) {
    this.reasons.push(type)
    if (!this.parent) facade.layerManager.topLayer.addChild(this, ORDER)
    this.tickCount = MAX_TICKS
    this.ticking = this.eachFrame(this.tick)
  }

  tick() {
    if (--this.tickCount >= 0) return
    this.hideType()
    this.ticking = this.drop(this.ticking)
  }

  /** Without a reason all of them are dropped. */
  hideType(type?: string) {
    this.reasons = type === undefined ? [] : this.reasons.filter(reason => reason !== type)
    if (this.reasons.length === 0) this.removeFromParent(false)
  }
}
