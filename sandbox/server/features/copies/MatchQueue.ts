import type { ActivePlayer } from '../../Player'
import type { World } from '../../World'
import { startWaiting } from './waiting'

interface QueueRules {
  /** After this time a player enters, whether others have come or not. */
  waitMs: number
  /** Returns whether the player may enter. If not, it tells him why. */
  checkEntry(player: ActivePlayer): boolean
  /** Starts a match for a player whose waiting time is over. */
  enter(player: ActivePlayer): void
}

interface QueueEntry {
  /** Called when the player is about to enter. */
  onMatched(): void
  cancelTimeout(): void
}

/** Players who wait to be matched with strangers. */
export class MatchQueue {
  private readonly waiting = new Map<ActivePlayer, QueueEntry>()

  constructor(
    private readonly world: World,
    private readonly rules: QueueRules,
  ) {}

  /** How many waiting players could start now. */
  get readyCount() {
    return [...this.waiting.keys()].filter(({ hero }) => !hero.isDead && hero.zone).length
  }

  join(player: ActivePlayer, onMatched = () => {}) {
    startWaiting(player.hero, () => this.leave(player))
    const { waitMs, enter } = this.rules
    const cancelTimeout = this.world.clock.after(waitMs, () => {
      if (this.takeOut(player)) enter(player)
    })
    this.waiting.set(player, { onMatched, cancelTimeout })
  }

  leave(player: ActivePlayer) {
    this.waiting.get(player)?.cancelTimeout()
    this.waiting.delete(player)
  }

  /** Removes the first of these players who can enter now from the queue, and returns him. */
  takeNextReady(isWanted = (_player: ActivePlayer) => true) {
    return [...this.waiting.keys()].find(player => isWanted(player) && this.takeOut(player))
  }

  /** Takes a player out of the queue. Returns whether he can enter now. A dead player joins the queue again. */
  private takeOut(player: ActivePlayer) {
    const { onMatched } = this.waiting.get(player)!
    this.leave(player)
    if (!player.hero.zone) return false
    if (player.hero.isDead) {
      this.join(player, onMatched)
      return false
    }
    if (!this.rules.checkEntry(player)) return false
    onMatched()
    return true
  }
}
