import { facade } from '../../core/roots'
import { GetItemEffect } from './GetItemEffect'

const TICKS_BETWEEN_EFFECTS = 5
const TICKS_BETWEEN_SOUNDS = 20

/** Lets the icons of gained items fly one after the other, however many come at once. */
export class GetItemEffectQueue {
  private count = 0
  private countSound = 0
  private queue: [templateId: number, type: number][] = []
  private flying: GetItemEffect[] = []

  constructor() {
    facade.ticker.addTick(this.tick, this)
  }

  addGetItemEffect(templateId: number, type: number) {
    this.queue.push([templateId, type])
  }

  popGetItemEffect() {
    const gain = this.queue.shift()
    if (!gain) return
    this.flying = this.flying.filter(({ isOver }) => !isOver)
    this.flying.push(new GetItemEffect(gain))
    if (this.countSound < TICKS_BETWEEN_SOUNDS) return
    facade.soundManager.playSound(facade.soundManager.PICKUP)
    this.countSound = 0
  }

  /** They are not the next player's. */
  clearData() {
    this.queue = []
    for (const icon of this.flying.splice(0)) icon.dispose()
  }

  tick() {
    this.countSound++
    if (++this.count % TICKS_BETWEEN_EFFECTS === 0) this.popGetItemEffect()
  }
}
