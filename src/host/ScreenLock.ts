/**
 * Keeps the screen on. Some phones grant that only to who has just touched the page, and any of them takes it back when
 * its battery is low: until it is granted each touch asks anew.
 */
export class ScreenLock {
  private wish?: AbortController

  keep() {
    const device = globalThis.navigator?.wakeLock as WakeLock | undefined
    if (this.wish || !device) return
    const wish = new AbortController()
    const { signal } = wish
    const ask = async () => {
      const lock = await device.request('screen').catch(() => null)
      if (!lock) return
      removeEventListener('pointerup', ask)
      lock.addEventListener('release', () => addEventListener('pointerup', ask, { signal }))
      if (signal.aborted) lock.release()
      else signal.addEventListener('abort', () => lock.release())
    }
    this.wish = wish
    addEventListener('pointerup', ask, { signal })
    ask()
  }

  letGo() {
    this.wish?.abort()
    this.wish = undefined
  }
}
