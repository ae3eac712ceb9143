import { facade } from '../../core/roots'
import { GetItemEffect } from './GetItemEffect'

const TICKS_BETWEEN_EFFECTS = 5
const TICKS_BETWEEN_SOUNDS = 20

/** Shows the icons of gained items one after the other, however many are gained at once. */
export class GetItemEffectQueue {
  private ticks = 0
  private ticksSinceSound = 0
  private queue: [templateId: number, type: number][] = []
  private flyingIcons: GetItemEffect[] = []

  constructor() {
    facade.ticker.addTick(this.tick, this)
  }

  addGetItemEffect(templateId: number, type: number) {
    this.queue.push([templateId, type])
  }

  /** Lets the next icon fly. */
  popGetItemEffect() {
    const gain = this.queue.shift()
    if (!gain) return
    this.flyingIcons = this.flyingIcons.filter(({ isOver }) => !isOver)
    this.flyingIcons.push(new GetItemEffect(gain))
    if (this.ticksSinceSound < TICKS_BETWEEN_SOUNDS) return
    facade.soundManager.playSound(facade.soundManager.PICKUP)
    this.ticksSinceSound = 0
  }

  /** Called at logout, so that the next role does not see the gains of the previous one. */
  clearData() {
    this.queue = []
    for (const icon of this.flyingIcons.splice(0)) icon.dispose()
  }

  tick() {
    this.ticksSinceSound++
    if (++this.ticks % TICKS_BETWEEN_EFFECTS === 0) this.popGetItemEffect()
  }
}
