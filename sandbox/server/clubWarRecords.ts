import { type Club, clubsOf } from './clubs'
import { perOwner } from './perOwner'
import type { World } from './World'

/** A club's result in the wars of an evening. */
export interface WarResult {
  readonly club: Club
  readonly score: number
  /** How many members took part. */
  readonly fighters: number
}

const INVENTED_RESULT_COUNT = 12
const INVENTED_POINTS_PER_RANK = 120

/** The clubs that are signed up for tonight's wars, and the results of the last evening. */
class ClubWarRecords {
  readonly signedUpClubs = new Set<Club>()
  private lastResults: readonly WarResult[] | null = null
  /** The results of the wars that ended last, best first. */
  private latestWars: readonly WarResult[] = []
  /** The midnight before `lastResults`, in seconds. */
  private resultsDay = 0

  constructor(private readonly world: World) {}

  /** Best first, without dissolved clubs. Made up until players have taken part in a club war. */
  get ranking(): readonly WarResult[] {
    const { byId } = clubsOf(this.world)
    return this.lastResults?.filter(({ club }) => byId.has(club.id)) ?? this.inventRanking()
  }

  /** The club's rank among those that fought last. The best is 1. */
  rankInLatestWars(club: Club) {
    return this.latestWars.findIndex(result => result.club === club) + 1
  }

  /** Replaces the results of earlier days. If a club fights twice in a night, its better result counts. */
  saveResults(results: readonly WarResult[]) {
    // If all players left the wars early, the former results stay.
    if (results.length === 0) return
    const today = this.world.calendar.midnight()
    const before = this.resultsDay === today ? (this.lastResults ?? []) : []
    const all = sortByScore([...results, ...before])
    this.latestWars = sortByScore(results)
    this.resultsDay = today
    this.lastResults = all.filter(({ club }, i) => all.findIndex(each => each.club === club) === i)
  }

  private inventRanking() {
    const clubs = clubsOf(this.world).list().slice(0, INVENTED_RESULT_COUNT)
    return clubs.map((club, i) => ({
      club,
      score: INVENTED_POINTS_PER_RANK * (INVENTED_RESULT_COUNT - i),
      fighters: Math.ceil(club.members.length / 2),
    }))
  }
}

const sortByScore = (results: readonly WarResult[]) =>
  [...results].sort((one, other) => other.score - one.score)

export const clubWarRecordsOf = perOwner((world: World) => new ClubWarRecords(world))
