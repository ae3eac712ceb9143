import { DouShenTemplateInfo } from '../../../../src/data/templates/DouShenTemplateList'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'
import type { World } from '../../World'

export const LAST_PLACE = 2000
export const TOP_PLACES = 3
const OPPONENT_COUNT = 5
/** Up to this many opponents are roles; the others are guards. */
const MAX_ROLES = 3
/** Bots hold every third place, with guards in between. */
const BOT_SPACING = 3
/** The best place that a player can challenge is better than his own by this share. */
const MAX_ADVANCE = 0.4

/** The places at the duel altar. Guards hold those that no role has taken. */
export class Ladder {
  private readonly holders = new Map<number, Role>()

  /** A role without a place stands behind the last one. */
  placeOf(role: Role) {
    for (const [place, holder] of this.holders) if (holder === role) return place
    return LAST_PLACE + 1
  }

  holderOf(place: number) {
    return this.holders.get(place)
  }

  *[Symbol.iterator]() {
    yield* this.holders
  }

  /** The former holder gets the place that the winner had. */
  takePlace(place: number, winner: Role) {
    const before = this.placeOf(winner)
    const loser = this.holders.get(place)
    this.holders.delete(before)
    this.holders.set(place, winner)
    if (loser && loser !== winner && before <= LAST_PLACE) this.holders.set(before, loser)
  }

  /** A guard takes over the role's place. */
  remove(role: Role) {
    this.holders.delete(this.placeOf(role))
  }

  /** Each bot gets a place among the guards that it could beat. */
  placeBots({ bots }: World) {
    const bands = [...rowsOf(DouShenTemplateInfo)].sort((one, other) => one.min - other.min)
    const roles = bots.map(({ role }) => role).sort((one, other) => other.self.combat - one.self.combat)
    let next = 1
    for (const role of roles) {
      const band = bands.find(({ fight }) => fight < role.self.combat)
      if (!band) return
      next = Math.max(next, band.min)
      this.holders.set(next, role)
      next += BOT_SPACING
    }
  }

  /** A random choice of places near the player's own, most of them better. */
  drawOpponents(role: Role, chance: () => number) {
    const own = this.placeOf(role)
    const best = Math.max(TOP_PLACES + 1, Math.floor(own * (1 - MAX_ADVANCE)))
    const last = Math.min(LAST_PLACE, Math.max(own + 2, best + 2 * OPPONENT_COUNT))
    const candidates = Array.from({ length: last - best + 1 }, (_, i) => best + i).filter(
      place => place !== own,
    )
    const places = shuffle(candidates, chance)
    const roles = places.filter(place => this.holders.has(place)).slice(0, MAX_ROLES)
    const others = places.filter(place => !roles.includes(place))
    return [...roles, ...others].slice(0, OPPONENT_COUNT).sort((one, other) => one - other)
  }
}

function shuffle(places: readonly number[], chance: () => number) {
  return places
    .map(place => ({ place, lot: chance() }))
    .sort((one, other) => one.lot - other.lot)
    .map(({ place }) => place)
}
