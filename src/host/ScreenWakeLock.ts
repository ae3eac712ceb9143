/**
 * Keeps the screen on. Some phones allow this only right after a touch, and all of them can end it when the battery is
 * low. So the request is repeated at each touch until it is granted.
 */
export class ScreenWakeLock {
  /** Aborted when the screen may turn off again. */
  private usage?: AbortController

  acquire() {
    const wakeLock = globalThis.navigator?.wakeLock as WakeLock | undefined
    if (this.usage || !wakeLock) return
    const usage = new AbortController()
    const { signal } = usage
    const requestLock = async () => {
      const lock = await wakeLock.request('screen').catch(() => null)
      if (!lock) return
      removeEventListener('pointerup', requestLock)
      lock.addEventListener('release', () => addEventListener('pointerup', requestLock, { signal }))
      if (signal.aborted) lock.release()
      else signal.addEventListener('abort', () => lock.release())
    }
    this.usage = usage
    addEventListener('pointerup', requestLock, { signal })
    requestLock()
  }

  release() {
    this.usage?.abort()
    this.usage = undefined
  }
}
