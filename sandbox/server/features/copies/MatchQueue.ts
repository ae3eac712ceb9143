import type { ActivePlayer } from '../../Player'
import type { World } from '../../World'
import { waitFor } from './waitFor'

interface QueueRules {
  /** How long a player waits for others, in milliseconds. */
  patience: number
  /** Whether the player may enter. If not, it tells him why. */
  check(player: ActivePlayer): boolean
  /** Lets the player enter. */
  lead(player: ActivePlayer): void
}

interface Wait {
  /** Called when the player is about to enter. */
  found(): void
  cancelTimeout(): void
}

/** Players who wait to be matched with strangers. */
export class MatchQueue {
  private readonly waiting = new Map<ActivePlayer, Wait>()

  constructor(
    private readonly world: World,
    private readonly rules: QueueRules,
  ) {}

  /** How many waiting players could start now. */
  get readyCount() {
    return [...this.waiting.keys()].filter(({ hero }) => !hero.isDead && hero.zone).length
  }

  join(player: ActivePlayer, found = () => {}) {
    waitFor(player.hero, () => this.leave(player))
    const { patience, lead } = this.rules
    const cancelTimeout = this.world.clock.after(patience, () => {
      if (this.takeOut(player)) lead(player)
    })
    this.waiting.set(player, { found, cancelTimeout })
  }

  leave(player: ActivePlayer) {
    this.waiting.get(player)?.cancelTimeout()
    this.waiting.delete(player)
  }

  /** Takes one player who can start now out of the queue. */
  takeNextReady() {
    return [...this.waiting.keys()].find(player => this.takeOut(player))
  }

  /** Takes a player out of the queue. Returns whether he can start now; a dead one is queued again. */
  private takeOut(player: ActivePlayer) {
    const { found } = this.waiting.get(player)!
    this.leave(player)
    if (!player.hero.zone) return false
    if (player.hero.isDead) {
      this.join(player, found)
      return false
    }
    if (!this.rules.check(player)) return false
    found()
    return true
  }
}
