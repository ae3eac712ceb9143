type Reporter = (message: string) => void

let reporter: Reporter = message => console.warn(message)

/** Sets who receives the engine's reports, for example about a missing frame. */
export function setReporter(next: Reporter) {
  reporter = next
}

/** Reports a call that was refused and changed nothing. */
export function report(message: string) {
  reporter(message)
}
