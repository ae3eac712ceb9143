import { type Club, clubsOf } from './clubs'
import { perOwner } from './perOwner'
import type { World } from './World'

/** The result of a club in the club war. */
export interface WarResult {
  readonly club: Club
  readonly score: number
  /** How many members took part. */
  readonly fighters: number
}

const PLACES = 12
const POINTS_PER_PLACE = 120

/** The clubs that take part tonight, and the results of the last club war. */
class ClubWar {
  readonly signedUpClubs = new Set<Club>()
  private lastResults: readonly WarResult[] | null = null
  private resultsDay = 0

  constructor(private readonly world: World) {}

  /** Best first, without dissolved clubs. Made up until players have taken part in a club war. */
  get ranking(): readonly WarResult[] {
    const { byId } = clubsOf(this.world)
    return this.lastResults?.filter(({ club }) => byId.has(club.id)) ?? this.inventRanking()
  }

  /** Replaces the results of earlier days. If a club fights twice in a night, its better result counts. */
  saveResults(places: readonly WarResult[]) {
    const today = this.world.calendar.midnight()
    const before = this.resultsDay === today ? (this.lastResults ?? []) : []
    const all = [...places, ...before].sort((one, other) => other.score - one.score)
    this.resultsDay = today
    this.lastResults = all.filter(({ club }, i) => all.findIndex(each => each.club === club) === i)
  }

  private inventRanking() {
    const clubs = clubsOf(this.world).list().slice(0, PLACES)
    return clubs.map((club, i) => ({
      club,
      score: POINTS_PER_PLACE * (PLACES - i),
      fighters: Math.ceil(club.members.length / 2),
    }))
  }
}

export const clubWarOf = perOwner((world: World) => new ClubWar(world))
