/** What fails here is named, and stops nothing else. */
export function attempt(what: string, run: () => void) {
  try {
    run()
  } catch (error) {
    console.error(`${what} failed:`, error)
  }
}
