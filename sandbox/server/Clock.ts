interface Timer {
  at: number
  run(): void
}

/**
 * The world's time in milliseconds. It stands still until whoever started the sandbox moves it on. The world can skip
 * some of it: then `now` runs ahead of `time`, which the devices of its players show.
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

  /** Gives a function that takes it back. */
  after(delay: number, run: () => void) {
    const timer = { at: this.time + Math.max(0, delay), run }
    this.timers.push(timer)
    return () => {
      this.timers = this.timers.filter(other => other !== timer)
    }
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
  }
}
