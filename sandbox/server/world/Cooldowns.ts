/** A player's actions may reach the server this late, in milliseconds, and then several at once. */
export const MAX_LATENCY_MS = 5000
/** The client's clock may run ahead by this much. */
const CLOCK_TOLERANCE_MS = 250

/** The id of a skill, or the name of another action. */
type Action = number | string

/** An action, and the time in milliseconds before it can be repeated. */
export type Cooldown = readonly [action: Action, duration: number]

/** Cooldowns of a role. Actions that reach the server late are taken into account. */
export class Cooldowns {
  private readonly lastUses = new Map<Action, number>()

  areOver(cooldowns: readonly Cooldown[], now: number) {
    return this.findEnd(cooldowns) <= now + CLOCK_TOLERANCE_MS
  }

  /**
   * Counts the action from the earliest time at which it can have happened, so that actions held up by the network are
   * all accepted.
   */
  start(cooldowns: readonly Cooldown[], now: number, maxDelay: number) {
    const time = Math.max(this.findEnd(cooldowns), now - maxDelay)
    for (const [action] of cooldowns) this.lastUses.set(action, time)
  }

  private findEnd(cooldowns: readonly Cooldown[]) {
    return Math.max(...cooldowns.map(([action, duration]) => (this.lastUses.get(action) ?? 0) + duration))
  }
}
