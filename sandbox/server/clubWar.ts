import { type Club, clubsOf } from './clubs'
import { keep } from './keep'
import type { World } from './World'

/** How a club did in the war. */
export interface WarPlace {
  readonly club: Club
  readonly score: number
  /** How many of its members took part. */
  readonly fighters: number
}

const PLACES = 12
const POINTS_A_PLACE = 120

/** Tonight's war of clubs, and how the last one ended. */
class ClubWar {
  /** Those that have signed up for tonight. */
  readonly signed = new Set<Club>()
  private last: readonly WarPlace[] | null = null
  private day = 0

  constructor(private readonly world: World) {}

  /**
   * The best first, of those that are still there. Before the first war that a player took part in, the old clubs had it
   * to themselves.
   */
  get ranking(): readonly WarPlace[] {
    const { byId } = clubsOf(this.world)
    return this.last?.filter(({ club }) => byId.has(club.id)) ?? this.imagine()
  }

  /** The list has those who fought that night, each with the better of its wars. */
  end(places: readonly WarPlace[]) {
    const today = this.world.calendar.midnight()
    const before = this.day === today ? (this.last ?? []) : []
    const all = [...places, ...before].sort((one, other) => other.score - one.score)
    this.day = today
    this.last = all.filter(({ club }, i) => all.findIndex(each => each.club === club) === i)
  }

  private imagine() {
    const clubs = clubsOf(this.world).list().slice(0, PLACES)
    return clubs.map((club, i) => ({
      club,
      score: POINTS_A_PLACE * (PLACES - i),
      fighters: Math.ceil(club.members.length / 2),
    }))
  }
}

export const clubWarOf = keep((world: World) => new ClubWar(world))
