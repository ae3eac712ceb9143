import { DouShenTemplateInfo } from '../../../../src/data/templates/DouShenTemplateList'
import type { Role } from '../../Role'
import { rowsOf } from '../../rows'
import type { World } from '../../World'

export const LAST_PLACE = 2000
export const TOP_PLACES = 3
const OPPONENTS = 5
/** So many of them are people, where there are so many. */
const MOST_PEOPLE = 3
/** Guards stand between the wayfarers. */
const APART = 3
/** How much better than his own the best place is that somebody can challenge. */
const REACH = 0.4

/** The places at the altar. Guards keep those that nobody has taken. */
export class Ladder {
  private readonly holders = new Map<number, Role>()

  /** Who has none yet stands behind the last one. */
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

  /** Who had it goes where the winner came from. */
  take(place: number, winner: Role) {
    const before = this.placeOf(winner)
    const loser = this.holders.get(place)
    this.holders.delete(before)
    this.holders.set(place, winner)
    if (loser && loser !== winner && before <= LAST_PLACE) this.holders.set(before, loser)
  }

  /** A guard takes his place. */
  leave(role: Role) {
    this.holders.delete(this.placeOf(role))
  }

  /** Each stands among the guards whom he could beat. */
  people({ wayfarers }: World) {
    const bands = [...rowsOf(DouShenTemplateInfo)].sort((one, other) => one.min - other.min)
    const roles = wayfarers.map(({ role }) => role).sort((one, other) => other.self.combat - one.self.combat)
    let next = 1
    for (const role of roles) {
      const band = bands.find(({ fight }) => fight < role.self.combat)
      if (!band) return
      next = Math.max(next, band.min)
      this.holders.set(next, role)
      next += APART
    }
  }

  /** Another batch each time: some near his place, better ones for the most part. */
  drawOpponents(role: Role, chance: () => number) {
    const own = this.placeOf(role)
    const best = Math.max(TOP_PLACES + 1, Math.floor(own * (1 - REACH)))
    const last = Math.min(LAST_PLACE, Math.max(own + 2, best + 2 * OPPONENTS))
    const places = Array.from({ length: last - best + 1 }, (_, i) => best + i)
      .filter(place => place !== own)
      .map(place => ({ place, lot: chance() }))
      .sort((one, other) => one.lot - other.lot)
      .map(({ place }) => place)
    const people = places.filter(place => this.holders.has(place)).slice(0, MOST_PEOPLE)
    const others = places.filter(place => !people.includes(place))
    return [...people, ...others].slice(0, OPPONENTS).sort((one, other) => one - other)
  }
}
