/**
 * Logs an error instead of throwing it, so that one feature cannot stop the others. Returns whether there was none.
 */
export function attempt(what: string, run: () => void) {
  try {
    run()
    return true
  } catch (error) {
    console.error(`${what} failed:`, error)
    return false
  }
}
