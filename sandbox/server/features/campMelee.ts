import { RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import {
  campMeleeRankReply,
  campMeleeReply,
  DaLuanDouRankInfo,
} from '../../../src/features/events/eventMessages'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { arenaPlaces } from '../../content/places'
import type { Role } from '../Role'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { addEvent } from './events/addEvent'
import { EventInstance, type EventRules } from './events/EventInstance'

const rules: EventRules = {
  copyId: copies.DALUANDOU_COPYID,
  map: eventMaps.campMelee,
  size: 9,
  awardType: RankAwardType.campMelee,
  botStrength: 0.5,
}
const POINTS_PER_KILL = 10
const CAMPS = [1, 2, 3] as const
type Camp = (typeof CAMPS)[number]
const startByCamp = { 1: arenaPlaces.west, 2: arenaPlaces.east, 3: arenaPlaces.north } as const

/** A timed event: three camps fight each other. */
export default function addCampMelee(world: World) {
  addEvent(world, { rules, make: hero => new CampMelee(hero, rules) })
}

class CampMelee extends EventInstance {
  /** Includes fighters who have left. */
  private readonly campByRole = new Map<Role, Camp>()
  private readonly scoreByCamp = { 1: 0, 2: 0, 3: 0 }

  /** The hero's rank among the fighters of his own camp. */
  override rankOf(hero: Hero) {
    return this.listCamp(this.campOf(hero)).findIndex(({ role }) => role === hero.role) + 1
  }

  /** A player who comes back fights for his former camp; a new fighter joins the smallest one. */
  protected override addFighter(hero: Hero) {
    const [smallestCamp] = CAMPS.toSorted((one, other) => this.countCamp(one) - this.countCamp(other))
    const camp = this.campByRole.get(hero.role) ?? smallestCamp
    this.campByRole.set(hero.role, camp)
    this.camps.set(hero, camp)
    super.addFighter(hero)
  }

  protected override chooseStartPoint(hero: Hero) {
    return startByCamp[this.campOf(hero)]
  }

  protected override handleDefeat(_fallen: Hero, winner: Hero) {
    this.addScore(winner, POINTS_PER_KILL)
    this.scoreByCamp[this.campOf(winner)] += POINTS_PER_KILL
    this.sendStateToAll()
  }

  protected override sendStateToAll() {
    const camps = CAMPS.map(camp => ({
      camp,
      players: this.countCamp(camp),
      score: this.scoreByCamp[camp],
    }))
    for (const hero of this.participants) {
      if (!hero.player) continue
      hero.player.post(campMeleeReply, {
        selfRank: this.rankOf(hero),
        selfScore: this.scoreOf(hero),
        camps,
      })
      hero.player.post(campMeleeRankReply, { ranks: this.describeRanking(this.campOf(hero)) })
    }
  }

  /** The rank of the hero's camp among the three. */
  protected override getResultValue(hero: Hero) {
    const ownScore = this.scoreByCamp[this.campOf(hero)]
    return 1 + CAMPS.filter(camp => this.scoreByCamp[camp] > ownScore).length
  }

  private describeRanking(camp: Camp) {
    return this.listCamp(camp).map((hero, i) => {
      const { nick, level, combat } = hero.role.self
      return filled(DaLuanDouRankInfo, {
        warState: camp,
        rank: i + 1,
        userId: hero.id,
        nick,
        level,
        fighting: combat,
        score: this.scoreOf(hero),
      })
    })
  }

  private campOf({ role }: Hero): Camp {
    return this.campByRole.get(role) ?? 1
  }

  /** All fighters of a camp, the best first. */
  private listCamp(camp: Camp) {
    return this.ranking.filter(hero => this.campOf(hero) === camp)
  }

  /** Fighters of a camp who are here now. */
  private countCamp(camp: Camp) {
    return this.participants.filter(hero => this.campOf(hero) === camp).length
  }
}
