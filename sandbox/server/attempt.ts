/** Logs an error instead of throwing it, so that one feature cannot stop the others. */
export function attempt(what: string, run: () => void) {
  try {
    run()
  } catch (error) {
    console.error(`${what} failed:`, error)
  }
}
