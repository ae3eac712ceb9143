import { facade } from '../../core/roots'
import { GetItemEffect } from './GetItemEffect'

const TICKS_BETWEEN_EFFECTS = 5
const TICKS_BETWEEN_SOUNDS = 20

/** Lets the icons of gained items fly one after the other, however many come at once. */
export class GetItemEffectQueue {
  private count = 0
  private countSound = 0
  private readonly queue: [templateId: number, type: number][] = []

  constructor() {
    facade.ticker.addTick(this.tick, this)
  }

  addGetItemEffect(templateId: number, type: number) {
    this.queue.push([templateId, type])
  }

  popGetItemEffect() {
    const gain = this.queue.shift()
    if (!gain) return
    new GetItemEffect(gain)
    if (this.countSound < TICKS_BETWEEN_SOUNDS) return
    facade.soundManager.playSound(facade.soundManager.PICKUP)
    this.countSound = 0
  }

  tick() {
    this.countSound++
    if (++this.count % TICKS_BETWEEN_EFFECTS === 0) this.popGetItemEffect()
  }
}
