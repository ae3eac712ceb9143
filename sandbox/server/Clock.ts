interface Timer {
  at: number
  run(): void
  /** Skipped time counts, too. */
  isCountDown: boolean
}

/**
 * The world's time in milliseconds. It stands still until whoever started the sandbox moves it on. The world can skip
 * some of it: then `now` runs ahead of `time`, by which all goes on that is under way.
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

  /** In seconds, without those that were skipped. */
  get played() {
    return Math.floor(this.time / 1000)
  }

  /** Gives a function that takes it back. */
  after(delay: number, run: () => void, isCountDown = false) {
    const timer = { at: this.time + Math.max(0, delay), run, isCountDown }
    this.timers.push(timer)
    return () => {
      this.timers = this.timers.filter(other => other !== timer)
    }
  }

  /** The same for what players see counted down by the world's time: it comes sooner when some of that is skipped. */
  countDown(delay: number, run: () => void) {
    return this.after(delay, run, true)
  }

  /** Until the given function is called. */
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

  /** Up to what the devices show. What falls due on the way happens at its own time, the earliest first. */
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

  /** What is due in ten seconds still is. Days and events follow by the world's calendar, which alone calls this. */
  skip(milliseconds: number) {
    this.skipped += milliseconds
    for (const timer of this.timers) if (timer.isCountDown) timer.at -= milliseconds
  }
}
