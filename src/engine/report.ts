type Reporter = (message: string) => void

let reporter: Reporter = message => console.warn(message)

/** The game says where the engine's reports go: a missing frame, an absent child. */
export function setReporter(next: Reporter) {
  reporter = next
}

/** Something was refused and everything stays as it was. */
export function report(message: string) {
  reporter(message)
}
