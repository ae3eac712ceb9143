/**
 * Keeps the screen on. Some phones allow this only right after a touch, and all of them can end it when the battery is
 * low. So the lock is requested at each touch until it is granted.
 */
export class ScreenWakeLock {
  private isWanted = false
  private lock: WakeLockSentinel | null = null

  acquire() {
    if (this.isWanted || !globalThis.navigator?.wakeLock) return
    this.isWanted = true
    this.requestAtEachTouch()
    void this.request()
  }

  release() {
    if (!this.isWanted) return
    const { lock } = this
    this.isWanted = false
    this.lock = null
    removeEventListener('pointerup', this.request)
    void lock?.release()
  }

  private requestAtEachTouch() {
    addEventListener('pointerup', this.request)
  }

  private readonly request = async () => {
    const lock = await navigator.wakeLock.request('screen').catch(() => null)
    if (!lock) return
    // The game may have released the lock during this request, or another request may have been granted first.
    if (!this.isWanted || this.lock) {
      void lock.release()
      return
    }
    this.lock = lock
    removeEventListener('pointerup', this.request)
    lock.addEventListener('release', () => this.onReleased(lock))
  }

  /** Called when a lock has ended. */
  private onReleased(lock: WakeLockSentinel) {
    const wasEndedByPhone = lock === this.lock
    if (!wasEndedByPhone) return
    this.lock = null
    this.requestAtEachTouch()
  }
}
