import { facade } from '../core/roots'

/** The login gives up waiting after this time, as the loading spinner does. */
const TIMEOUT_FRAMES = 600

export interface Wait {
  /** The name under which `panelQuote` shows the loading spinner. */
  spinner: string
  /** `hasSpinner` is false if an alert has removed the spinner in the meantime. */
  onTimeout(hasSpinner: boolean): unknown
}

/**
 * Shows a loading spinner while the login waits for an answer, and gives up after a timeout. The login waits for one
 * thing at a time: a new wait replaces the one before, whose answer is then ignored.
 */
export class LoginWait {
  private current: Wait | null = null
  private framesLeft = 0

  /** Returns the wait, which has to be given to `finish` when the answer arrives. */
  start(spinner: string, onTimeout: Wait['onTimeout']): Wait {
    this.stop()
    const wait = { spinner, onTimeout }
    this.current = wait
    this.framesLeft = TIMEOUT_FRAMES
    facade.panelQuote.showLoading(spinner)
    facade.ticker.addTick(this.tick, this)
    return wait
  }

  /** Ends the wait. Returns false if it is already over, in which case the answer came too late and does not count. */
  finish(wait: Wait | null) {
    if (!wait || this.current !== wait) return false
    this.stop()
    return true
  }

  isWaiting() {
    return this.current !== null
  }

  stop() {
    if (!this.current) return
    facade.panelQuote.hideLoading(this.current.spinner)
    this.current = null
    facade.ticker.removeTick(this.tick, this)
  }

  private tick() {
    if (--this.framesLeft > 0 || !this.current) return
    const { spinner, onTimeout } = this.current
    const hasSpinner = facade.panelQuote.isLoading(spinner)
    this.stop()
    onTimeout(hasSpinner)
  }
}
