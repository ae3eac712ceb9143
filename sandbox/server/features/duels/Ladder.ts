import { DouShenTemplateInfo } from '../../../../src/data/templates/DouShenTemplateList'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'
import { shuffle } from '../../shuffle'
import type { World } from '../../World'

export const LAST_PLACE = 2000
export const TOP_PLACES = 3
/** Places that a player can choose from. */
const OPPONENT_COUNT = 5
/** If enough roles hold places near the player's own, he can choose at least this many of them. */
const MIN_ROLE_PLACES = 3
/** Bots hold every third place, with guards in between. */
const BOT_SPACING = 3
/** The best place that a player can challenge is better than his own by this share. */
const MAX_CLIMB_SHARE = 0.4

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

  /** The former holder gets the place that the winner had, if he had one. */
  takePlace(place: number, winner: Role) {
    const formerPlace = this.placeOf(winner)
    const loser = this.holders.get(place)
    this.holders.delete(formerPlace)
    this.holders.set(place, winner)
    if (loser && loser !== winner && formerPlace <= LAST_PLACE) this.holders.set(formerPlace, loser)
  }

  /** A guard takes over the role's place. */
  remove(role: Role) {
    this.holders.delete(this.placeOf(role))
  }

  /** Each bot gets the best free place whose guard it could beat, the strongest bot first. */
  placeBots({ bots }: World) {
    const guardsFromTop = rowsOf(DouShenTemplateInfo).toSorted((one, other) => one.min - other.min)
    const roles = bots.map(({ role }) => role).sort((one, other) => other.self.combat - one.self.combat)
    let bestFreePlace = 1
    for (const role of roles) {
      const weakerGuards = guardsFromTop.find(({ fight }) => fight < role.self.combat)
      if (!weakerGuards) return
      const place = Math.max(bestFreePlace, weakerGuards.min)
      this.holders.set(place, role)
      bestFreePlace = place + BOT_SPACING
    }
  }

  /** A random choice of places near the player's own, most of them better. */
  drawOpponents(role: Role, random: () => number) {
    const places = shuffle(listPlacesNear(this.placeOf(role)), random)
    const rolePlaces = places.filter(place => this.holders.has(place)).slice(0, MIN_ROLE_PLACES)
    const otherPlaces = places.filter(place => !rolePlaces.includes(place))
    return [...rolePlaces, ...otherPlaces].slice(0, OPPONENT_COUNT).sort((one, other) => one - other)
  }
}

/** The places that a player can challenge, without his own. Near the top, some of them are worse than his own. */
function listPlacesNear(ownPlace: number) {
  const best = Math.max(TOP_PLACES + 1, Math.floor(ownPlace * (1 - MAX_CLIMB_SHARE)))
  const last = Math.min(LAST_PLACE, Math.max(ownPlace + 2, best + 2 * OPPONENT_COUNT))
  const places = Array.from({ length: last - best + 1 }, (_, i) => best + i)
  return places.filter(place => place !== ownPlace)
}
