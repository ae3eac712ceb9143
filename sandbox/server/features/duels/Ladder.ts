import { DouShenTemplateInfo } from '../../../../src/data/templates/DouShenTemplateList'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'
import { shuffle } from '../../shuffle'
import type { World } from '../../World'

export const LAST_RANK = 2000
/** The window always shows the holders of these ranks. Only players with a good rank may challenge them. */
export const TOP_RANKS = 3
/** The number of opponents that a player can choose from. */
const OPPONENT_COUNT = 5
/** If enough roles hold ranks near the player's own, at least this many of his opponents are roles and not guards. */
const MIN_ROLE_OPPONENTS = 3
/** Bots hold every third rank, with guards in between. */
const BOT_SPACING = 3
/** How far up a player can challenge, as a share of his own rank: from rank 100 up to rank 60. */
const MAX_CLIMB_SHARE = 0.4

/** The ranking of the duel altar. Guards hold the ranks that no role has taken. */
export class Ladder {
  private readonly holders = new Map<number, Role>()

  /** The role's rank. A role without one counts as if it were one place behind the last rank. */
  rankOf(role: Role) {
    for (const [rank, holder] of this.holders) if (holder === role) return rank
    return LAST_RANK + 1
  }

  holderOf(rank: number) {
    return this.holders.get(rank)
  }

  *[Symbol.iterator]() {
    yield* this.holders
  }

  /** The loser gets the rank that the winner had, if the winner had one. */
  takeRank(rank: number, winner: Role) {
    const formerRank = this.rankOf(winner)
    const loser = this.holders.get(rank)
    this.holders.delete(formerRank)
    this.holders.set(rank, winner)
    if (loser && loser !== winner && formerRank <= LAST_RANK) this.holders.set(formerRank, loser)
  }

  /** A guard takes over the role's rank. */
  remove(role: Role) {
    this.holders.delete(this.rankOf(role))
  }

  /** Each bot gets the best free rank whose guard it could beat, the strongest bot first. */
  placeBots({ bots }: World) {
    const guardsFromTop = rowsOf(DouShenTemplateInfo).toSorted((one, other) => one.min - other.min)
    const roles = bots.map(({ role }) => role).sort((one, other) => other.self.combat - one.self.combat)
    let bestFreeRank = 1
    for (const role of roles) {
      const weakerGuards = guardsFromTop.find(({ fight }) => fight < role.self.combat)
      if (!weakerGuards) return
      const rank = Math.max(bestFreeRank, weakerGuards.min)
      this.holders.set(rank, role)
      bestFreeRank = rank + BOT_SPACING
    }
  }

  /** Draws the ranks of the opponents that the player is offered: near his own, most of them better. */
  drawOpponents(role: Role, random: () => number) {
    const ranks = shuffle(listRanksNear(this.rankOf(role)), random)
    const roleHeldRanks = ranks.filter(rank => this.holders.has(rank)).slice(0, MIN_ROLE_OPPONENTS)
    const otherRanks = ranks.filter(rank => !roleHeldRanks.includes(rank))
    return [...roleHeldRanks, ...otherRanks].slice(0, OPPONENT_COUNT).sort((one, other) => one - other)
  }
}

/** The ranks near a player's own from which his opponents are drawn. Most are better than his, except near the top. */
function listRanksNear(ownRank: number) {
  const best = Math.max(TOP_RANKS + 1, Math.floor(ownRank * (1 - MAX_CLIMB_SHARE)))
  const last = Math.min(LAST_RANK, Math.max(ownRank + 2, best + 2 * OPPONENT_COUNT))
  const ranks = Array.from({ length: last - best + 1 }, (_, i) => best + i)
  return ranks.filter(rank => rank !== ownRank)
}
