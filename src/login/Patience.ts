import { facade } from '../core/roots'

/** In frames; the busy mark stands as long. */
const LIMIT = 600

/** Does something else when an answer does not come. */
export class Patience {
  private framesLeft = 0
  private giveUp = () => {}

  /** From now on; what was awaited before is forgotten. */
  start(giveUp: () => void, target: unknown) {
    this.giveUp = giveUp.bind(target)
    this.framesLeft = LIMIT
    facade.ticker.addTick(this.tick, this)
  }

  stop() {
    facade.ticker.removeTick(this.tick, this)
  }

  private tick() {
    if (--this.framesLeft > 0) return
    this.stop()
    this.giveUp()
  }
}
