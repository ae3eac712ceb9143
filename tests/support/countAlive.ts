import { facade } from '../../src/core/roots'
import { countActiveNodes } from '../../src/engine/actions'
import { engine } from '../../src/engine/engine'
import { countHolds } from '../../src/engine/Node'

/** All that a panel must give back when it closes. Listeners and ticks go for good with the next frame. */
export function countAlive() {
  return {
    nodes: countHolds(),
    touchListeners: engine.touches.countListeners(),
    eventListeners: facade.dispatcher.getListenerCount(),
    ticks: facade.ticker.getTickCount(),
    moving: countActiveNodes(),
    pictures: engine.textures.size,
  }
}
