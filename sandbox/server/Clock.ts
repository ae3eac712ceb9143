interface Timer {
  at: number
  run(): void
}

/** The world's time in milliseconds. It stands still until whoever started the sandbox moves it on. */
export class Clock {
  private timers: Timer[] = []

  constructor(private time = Date.now()) {}

  get now() {
    return this.time
  }

  get seconds() {
    return Math.floor(this.time / 1000)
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

  /** What falls due on the way happens at its own time, the earliest first. */
  advanceTo(time: number) {
    for (;;) {
      const due = this.timers.filter(timer => timer.at <= time).sort((a, b) => a.at - b.at)[0]
      if (!due) break
      this.timers.splice(this.timers.indexOf(due), 1)
      this.time = Math.max(this.time, due.at)
      due.run()
    }
    this.time = Math.max(this.time, time)
  }
}
