import { engine } from '../engine/engine'
import type { NativeBridge } from './NativeBridge'

/** Who presses twice in haste goes two back before the page has heard of it. */
const STEPS = 2

/** Tells the game what a phone's application would hear from its device. */
export function watchPage(bridge: NativeBridge) {
  watchSleep(bridge)
  askForFullScreen()
  watchWayBack(bridge)
}

/** Browsers stop the clock of a page that nobody sees, as phones do. One that was put aside only tells that it is shown. */
function watchSleep(bridge: NativeBridge) {
  const look = () => {
    if (!document.hidden) return bridge.resume()
    engine.touches.cancelAll()
    bridge.pause()
  }
  document.addEventListener('visibilitychange', look)
  addEventListener('pageshow', look)
}

/** Once, with the first finger: browsers allow it to nobody else, and who leaves it means it. */
function askForFullScreen() {
  const ask = ({ pointerType }: PointerEvent) => {
    if (pointerType !== 'touch') return
    removeEventListener('pointerup', ask)
    document.documentElement.requestFullscreen?.({ navigationUI: 'hide' }).catch(() => {})
  }
  addEventListener('pointerup', ask)
}

/**
 * The back key and the swipe from the edge lead to the page before this one. Steps that lead nowhere catch them;
 * browsers pass over them unless the player has touched the page.
 */
function watchWayBack(bridge: NativeBridge) {
  const takeSteps = () => {
    // Each knows its number.
    while (history.state < STEPS) history.pushState(history.state + 1, '')
  }
  addEventListener('pointerup', takeSteps)
  addEventListener('popstate', () => {
    takeSteps()
    bridge.pressBack()
  })
}
