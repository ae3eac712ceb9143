import { engine } from '../engine/engine'
import type { NativeBridge } from './NativeBridge'

/**
 * The number of extra entries in the browser's history: a quick double press of the back key goes back twice before the
 * page is notified.
 */
const EXTRA_HISTORY_ENTRIES = 2

/** Handles the events of the browser that a phone's application would get from its device. */
export function watchPage(bridge: NativeBridge) {
  watchVisibility(bridge)
  enterFullScreenAtFirstTouch()
  catchBackKey(bridge)
}

/** Pauses the game while the page is hidden. A page from the back/forward cache only gets the event `pageshow`. */
function watchVisibility(bridge: NativeBridge) {
  const update = () => {
    if (!document.hidden) return bridge.resume()
    engine.touches.cancelAll()
    bridge.pause()
  }
  document.addEventListener('visibilitychange', update)
  addEventListener('pageshow', update)
}

/** Browsers allow full screen only in response to a touch. A player who leaves it later is not brought back. */
function enterFullScreenAtFirstTouch() {
  const enterFullScreen = ({ pointerType }: PointerEvent) => {
    if (pointerType !== 'touch') return
    removeEventListener('pointerup', enterFullScreen)
    document.documentElement.requestFullscreen?.({ navigationUI: 'hide' }).catch(() => {})
  }
  addEventListener('pointerup', enterFullScreen)
}

/**
 * The back key and the swipe from the edge go back in the browser's history. Extra entries catch them, so that the
 * player stays on this page. They are added at a touch, because browsers skip entries that were added without one.
 */
function catchBackKey(bridge: NativeBridge) {
  const addHistoryEntries = () => {
    // The state of each entry is its number.
    while (history.state < EXTRA_HISTORY_ENTRIES) history.pushState(history.state + 1, '')
  }
  addEventListener('pointerup', addHistoryEntries)
  addEventListener('popstate', () => {
    addHistoryEntries()
    bridge.pressBack()
  })
}
