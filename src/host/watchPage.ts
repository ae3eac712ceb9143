import { engine } from '../engine/engine'
import type { NativeBridge } from './NativeBridge'

const STEP = 'step'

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
 * The back key and the swipe from the edge lead to the page before this one. A step that leads nowhere catches them;
 * browsers pass over it unless the player has touched the page.
 */
function watchWayBack(bridge: NativeBridge) {
  const takeStep = () => {
    if (history.state !== STEP) history.pushState(STEP, '')
  }
  addEventListener('pointerup', takeStep)
  addEventListener('popstate', () => {
    takeStep()
    bridge.pressBack()
  })
}
