/** The longest delay that `setTimeout` supports. */
const MAX_TIMER_DELAY_MS = 2 ** 31 - 1

/** Shows notifications at times that the game has set, as long as the page is open. It may be in the background. */
export class Notifications {
  private readonly timers = new Set<ReturnType<typeof setTimeout>>()

  /** Lets the browser ask the player for permission, unless he has already answered. */
  askPermission() {
    if (typeof Notification === 'undefined' || Notification.permission !== 'default') return
    Notification.requestPermission().catch(() => {})
  }

  /** Takes the date as `20270304`, hour and minute as two digits each. */
  set(title: string, text: string, date: string, hour: string, minute: string) {
    const isoDate = date.replace(/(\d{4})(\d\d)(\d\d)/, '$1-$2-$3')
    const delay = new Date(`${isoDate}T${hour}:${minute}`).getTime() - Date.now()
    // Also false for an invalid date, whose delay is NaN
    const isPossible = delay > 0 && delay <= MAX_TIMER_DELAY_MS
    if (!isPossible) return
    const timer = setTimeout(() => {
      this.timers.delete(timer)
      show(title, text)
    }, delay)
    this.timers.add(timer)
  }

  clear() {
    for (const timer of this.timers) clearTimeout(timer)
    this.timers.clear()
  }
}

function show(title: string, text: string) {
  if (typeof Notification === 'undefined' || Notification.permission !== 'granted') return
  try {
    new Notification(title, { body: text })
  } catch (error) {
    // `new Notification` throws in some mobile browsers.
    console.warn(`"${title}" cannot be shown: ${error}`)
  }
}
