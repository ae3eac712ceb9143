// Durations in seconds
export const HOUR = 3600
export const DAY = 24 * HOUR

interface Timer {
  at: number
  run(): void
  /** Whether skipped time shortens the delay. */
  isCountDown: boolean
}

/**
 * The game's time, in milliseconds. It only advances when `advance` or `advanceTo` is called. When developers skip time,
 * `now` jumps ahead; `time`, which the timers use, does not.
 */
export class Clock {
  private timers: Timer[] = []
  private skippedTime = 0

  constructor(private timeWithoutSkips = Date.now()) {}

  get time() {
    return this.timeWithoutSkips
  }

  get now() {
    return this.timeWithoutSkips + this.skippedTime
  }

  get seconds() {
    return Math.floor(this.now / 1000)
  }

  /** In seconds, without the skipped time. */
  get secondsWithoutSkips() {
    return Math.floor(this.time / 1000)
  }

  /** Runs the function once, after a delay. Returns a function that cancels the timer. */
  after(delay: number, run: () => void) {
    return this.addTimer(delay, run, false)
  }

  /** Like `after`, for delays that players see as a countdown: skipped time shortens them. */
  countDown(delay: number, run: () => void) {
    return this.addTimer(delay, run, true)
  }

  /** Returns a function that stops the repetition. */
  every(interval: number, run: () => void) {
    let cancel = () => {}
    const scheduleNext = () => {
      cancel = this.after(interval, () => {
        // Scheduled before `run` is called, so that `run` can stop the repetition.
        scheduleNext()
        run()
      })
    }
    scheduleNext()
    return () => cancel()
  }

  /** Lets this much time pass. */
  advance(milliseconds: number) {
    this.advanceTo(this.time + milliseconds)
  }

  /** Advances `time` and runs the timers that are due, each at its own time. */
  advanceTo(time: number) {
    for (let timer = this.findDueTimer(time); timer; timer = this.findDueTimer(time)) {
      this.timers.splice(this.timers.indexOf(timer), 1)
      this.timeWithoutSkips = Math.max(this.time, timer.at)
      timer.run()
    }
    this.timeWithoutSkips = Math.max(this.time, time)
  }

  /** The earliest timer that is due. It is looked up again after each timer, which may have added others. */
  private findDueTimer(time: number) {
    return this.timers.filter(({ at }) => at <= time).sort((one, other) => one.at - other.at)[0]
  }

  private addTimer(delay: number, run: () => void, isCountDown: boolean) {
    const timer = { at: this.time + Math.max(0, delay), run, isCountDown }
    this.timers.push(timer)
    return () => {
      this.timers = this.timers.filter(other => other !== timer)
    }
  }

  /**
   * Skips time. Only countdowns become shorter: all other timers keep their remaining delay. Only the calendar calls
   * this, since it has to update days and events.
   */
  skip(milliseconds: number) {
    this.skippedTime += milliseconds
    for (const timer of this.timers) if (timer.isCountDown) timer.at -= milliseconds
  }
}
