/** In seconds, like all times that clients receive. */
export const HOUR = 3600
export const DAY = 24 * HOUR

interface Timer {
  at: number
  run(): void
  /** Whether skipped time shortens the delay. */
  isCountDown: boolean
}

/**
 * The game's time, in milliseconds. It advances only when `advanceTo` is called. When developers skip time, `now` jumps
 * ahead; `time`, which the timers use, does not.
 */
export class Clock {
  private timers: Timer[] = []
  private skipped = 0

  constructor(private ticked = Date.now()) {}

  get time() {
    return this.ticked
  }

  get now() {
    return this.ticked + this.skipped
  }

  get seconds() {
    return Math.floor(this.now / 1000)
  }

  /** In seconds, without the skipped time. */
  get secondsWithoutSkips() {
    return Math.floor(this.time / 1000)
  }

  /** Returns a function that cancels the timer. */
  after(delay: number, run: () => void, isCountDown = false) {
    const timer = { at: this.time + Math.max(0, delay), run, isCountDown }
    this.timers.push(timer)
    return () => {
      this.timers = this.timers.filter(other => other !== timer)
    }
  }

  /** For delays that players see as a countdown: skipped time shortens them. */
  countDown(delay: number, run: () => void) {
    return this.after(delay, run, true)
  }

  /** Returns a function that stops the repetition. */
  every(interval: number, run: () => void) {
    let cancel = () => {}
    const next = () => {
      cancel = this.after(interval, () => {
        next()
        run()
      })
    }
    next()
    return () => cancel()
  }

  /** Advances `time` and runs the timers that are due, each at its own time. */
  advanceTo(time: number) {
    for (;;) {
      const due = this.timers.filter(timer => timer.at <= time).sort((a, b) => a.at - b.at)[0]
      if (!due) break
      this.timers.splice(this.timers.indexOf(due), 1)
      this.ticked = Math.max(this.time, due.at)
      due.run()
    }
    this.ticked = Math.max(this.time, time)
  }

  /** Called by the calendar alone, which then updates days and events. Other timers keep their remaining delay. */
  skip(milliseconds: number) {
    this.skipped += milliseconds
    for (const timer of this.timers) if (timer.isCountDown) timer.at -= milliseconds
  }
}
