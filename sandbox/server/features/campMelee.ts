import {
  DaLuanDouRankInfo,
  daLuanDouRankReply,
  daLuanDouReply,
} from '../../../src/features/events/eventMessages'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { arenaPlaces } from '../../content/places'
import type { Role } from '../Role'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { addEvent } from './events/addEvent'
import { EventPlace, type EventRules } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.DALUANDOU_COPYID,
  map: eventMaps.campMelee,
  size: 9,
  awardType: 18,
  strength: 0.5,
}
const POINTS = 10
/** Where each camp begins, by its number. */
const corners = { 1: arenaPlaces.west, 2: arenaPlaces.east, 3: arenaPlaces.north } as const
const CAMPS = [1, 2, 3] as const

/** Three camps fight each other. */
export default function addCampMelee(world: World) {
  addEvent(world, { rules, make: hero => new CampMelee(hero, rules) })
}

class CampMelee extends EventPlace {
  /** Also of those who have left. */
  private readonly sides = new Map<Role, (typeof CAMPS)[number]>()

  /** Among those of his camp. */
  override placeOf(hero: Hero) {
    return this.listCamp(this.campOf(hero)).findIndex(({ role }) => role === hero.role) + 1
  }

  protected override seat(hero: Hero) {
    const [smallest] = [...CAMPS].sort((one, other) => this.countCamp(one) - this.countCamp(other))
    const camp = this.sides.get(hero.role) ?? smallest!
    this.sides.set(hero.role, camp)
    this.camps.set(hero, camp)
    super.seat(hero)
  }

  protected override chooseStart(hero: Hero) {
    return corners[this.campOf(hero)]
  }

  protected override defeated(_fallen: Hero, by: Hero) {
    this.score(by, POINTS)
    this.tellAll()
  }

  protected override tellAll() {
    const camps = CAMPS.map(camp => ({
      camp,
      players: this.countCamp(camp),
      score: this.sumUp(camp),
    }))
    for (const hero of this.company) {
      if (!hero.player) continue
      hero.player.post(daLuanDouReply, {
        selfRank: this.placeOf(hero),
        selfScore: this.scoreOf(hero),
        camps,
      })
      hero.player.post(daLuanDouRankReply, { ranks: this.describe(this.campOf(hero)) })
    }
  }

  /** That of his camp. */
  protected override getValue(hero: Hero) {
    const own = this.sumUp(this.campOf(hero))
    return 1 + CAMPS.filter(camp => this.sumUp(camp) > own).length
  }

  private describe(camp: number) {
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

  private campOf({ role }: Hero) {
    return this.sides.get(role) ?? 1
  }

  private listCamp(camp: number) {
    return this.ranking.filter(hero => this.campOf(hero) === camp)
  }

  private countCamp(camp: number) {
    return this.company.filter(hero => this.campOf(hero) === camp).length
  }

  private sumUp(camp: number) {
    return this.listCamp(camp).reduce((sum, hero) => sum + this.scoreOf(hero), 0)
  }
}
