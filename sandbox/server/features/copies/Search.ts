import type { Playing } from '../../Player'
import type { World } from '../../World'
import { waitFor } from './waitFor'

interface SearchRules {
  /** So long somebody waits for others, in milliseconds. */
  patience: number
  /** Whether he may go; who may not is told why. */
  check(player: Playing): boolean
  lead(player: Playing): void
}

/** Those who wait for strangers. */
export class Search {
  private readonly waiting = new Map<Playing, { found(): void; cancel(): void }>()

  constructor(
    private readonly world: World,
    private readonly rules: SearchRules,
  ) {}

  /** How many could go at once. */
  get size() {
    return [...this.waiting.keys()].filter(({ hero }) => !hero.isDead && hero.zone).length
  }

  join(player: Playing, found = () => {}) {
    waitFor(player.hero, () => this.leave(player))
    const { patience, lead } = this.rules
    const cancel = this.world.clock.after(patience, () => this.take(player) && lead(player))
    this.waiting.set(player, { found, cancel })
  }

  leave(player: Playing) {
    this.waiting.get(player)?.cancel()
    this.waiting.delete(player)
  }

  /** Somebody who waits goes along at once. */
  takeAnother() {
    return [...this.waiting.keys()].find(player => this.take(player))
  }

  /** Whether he can be led now. Who is dead waits on, and some are too late. */
  private take(player: Playing) {
    const { found } = this.waiting.get(player)!
    this.leave(player)
    if (!player.hero.zone) return false
    if (player.hero.isDead) this.join(player, found)
    else if (this.rules.check(player)) {
      found()
      return true
    }
    return false
  }
}
