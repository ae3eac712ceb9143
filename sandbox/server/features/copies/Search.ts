import type { ActivePlayer } from '../../Player'
import type { World } from '../../World'
import { waitFor } from './waitFor'

interface SearchRules {
  /** How long a player waits for others, in milliseconds. */
  patience: number
  /** Whether he may enter. If not, it tells him why. */
  check(player: ActivePlayer): boolean
  lead(player: ActivePlayer): void
}

/** Players who wait to be matched with strangers. */
export class Search {
  private readonly waiting = new Map<ActivePlayer, { found(): void; cancel(): void }>()

  constructor(
    private readonly world: World,
    private readonly rules: SearchRules,
  ) {}

  /** How many of them could start at once. */
  get size() {
    return [...this.waiting.keys()].filter(({ hero }) => !hero.isDead && hero.zone).length
  }

  join(player: ActivePlayer, found = () => {}) {
    waitFor(player.hero, () => this.leave(player))
    const { patience, lead } = this.rules
    const cancel = this.world.clock.after(patience, () => this.takeOut(player) && lead(player))
    this.waiting.set(player, { found, cancel })
  }

  leave(player: ActivePlayer) {
    this.waiting.get(player)?.cancel()
    this.waiting.delete(player)
  }

  /** Takes one player who can start now out of the queue. */
  takeAnother() {
    return [...this.waiting.keys()].find(player => this.takeOut(player))
  }

  /** Takes a player out of the queue. Returns whether he can start now; a dead one is queued again. */
  private takeOut(player: ActivePlayer) {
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
