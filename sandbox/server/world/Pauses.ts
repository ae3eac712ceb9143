/** What a player does may be told so late, in milliseconds, and then all at once. */
export const MOST_DELAY = 5000
/** The client's clock may run a little ahead. */
const LEEWAY = 250

/** Something that somebody does, and how long after the last time he can have done it again, in milliseconds. */
export type Pause = readonly [deed: number | string, length: number]

/** When somebody can have done what he does, which is earlier than the server hears of it. */
export class Pauses {
  private readonly lastTimes = new Map<Pause[0], number>()

  areOver(pauses: readonly Pause[], now: number) {
    return this.findEnd(pauses) <= now + LEEWAY
  }

  /** He has done it: the next ones begin when that was, at the earliest. */
  begin(pauses: readonly Pause[], now: number, mostDelay: number) {
    const time = Math.max(this.findEnd(pauses), now - mostDelay)
    for (const [deed] of pauses) this.lastTimes.set(deed, time)
  }

  private findEnd(pauses: readonly Pause[]) {
    return Math.max(...pauses.map(([deed, length]) => (this.lastTimes.get(deed) ?? 0) + length))
  }
}
