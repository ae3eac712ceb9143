/** The longest time that a browser's timer can wait for. */
const LONGEST_WAIT = 2 ** 31 - 1

/** Notices at a time of the day that the game sets beforehand. They come while the page is open, also behind others. */
export class Reminders {
  private readonly timers = new Set<ReturnType<typeof setTimeout>>()

  /** The browser asks the player once whether the game may do this. */
  askPermission() {
    if (typeof Notification === 'undefined' || Notification.permission !== 'default') return
    Notification.requestPermission().catch(() => {})
  }

  /** The date has eight digits, hour and minute two each. */
  set(title: string, text: string, date: string, hour: string, minute: string) {
    const day = date.replace(/(\d{4})(\d\d)(\d\d)/, '$1-$2-$3')
    const wait = new Date(`${day}T${hour}:${minute}`).getTime() - Date.now()
    if (!(wait > 0 && wait <= LONGEST_WAIT)) return
    const timer = setTimeout(() => {
      this.timers.delete(timer)
      show(title, text)
    }, wait)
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
    // Some phones' browsers have the class and refuse to make one.
    console.warn(`"${title}" cannot be shown: ${error}`)
  }
}
