import { LuanDou2RankInfo, luanDou2Reply } from '../../../src/features/events/eventMessages'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { arenaPlaces, around } from '../../content/places'
import { lastRun } from '../eventRuns'
import type { Role } from '../Role'
import { findRecord } from '../RunRecord'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { addEvent } from './events/addEvent'
import { EventPlace, type EventRules, findPresentRecord } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.LUANDOU2_COPYID,
  map: eventMaps.melee,
  size: 10,
  awardType: 30,
  strength: 0.4,
}
const LIVES = 3
const POINTS = 10
/** Why `COPY_ENTER` lets nobody in: he has none left. */
const NO_LIFE = 6
/** Time to see who fell, in milliseconds. */
const FAREWELL = 2500
/** Who is alone waits so long for rivals whose line broke, in milliseconds. */
const PATIENCE = 60_000
const START_DISTANCE = 420

/** Everybody fights everybody, and has three lives. */
export default function addMelee(world: World) {
  addEvent(world, {
    rules,
    make: hero => new Melee(hero, rules),
    refuse: ({ role }) => ((findPresentRecord(role, rules.copyId)?.falls ?? 0) >= LIVES ? NO_LIFE : 0),
  })
}

class Melee extends EventPlace {
  private starts = 0
  private stopWaiting = () => {}

  override mayRelive(hero: Hero) {
    return this.livesOf(hero) > 0
  }

  override leave(hero: Hero) {
    super.leave(hero)
    this.awaitRivals()
  }

  protected override seat(hero: Hero) {
    super.seat(hero)
    this.awaitRivals()
  }

  /** Who is alone by then has won, whether he stayed or came back. */
  private awaitRivals() {
    this.stopWaiting()
    this.stopWaiting = this.world.clock.after(PATIENCE, () => {
      const [last, ...others] = this.company
      if (last?.player && others.length === 0) this.close()
    })
  }

  /** Who was beaten reads his place when all is over, as the others do. */
  protected override get faithful() {
    const fallen = this.ranking.filter(hero => hero.player && !this.mayRelive(hero))
    return [...new Set([...super.faithful, ...fallen])]
  }

  /** As the client lists them: who is still there lies before who fled, and then counts how many lives are left. */
  protected override compare(one: Hero, other: Hero) {
    const isHere = (hero: Hero) => Number(hero.ownZone === this)
    return super.compare(one, other) || isHere(other) - isHere(one) || this.livesOf(other) - this.livesOf(one)
  }

  protected override chooseStart() {
    const ring = around(arenaPlaces.middle, rules.size, START_DISTANCE)
    return ring[this.starts++ % ring.length]!
  }

  protected override defeated(fallen: Hero, by: Hero) {
    this.score(by, POINTS)
    this.recordOf(fallen).falls++
    this.tellAll()
    if (this.mayRelive(fallen)) return
    this.world.clock.after(FAREWELL, () => {
      // Also those whose line broke.
      const fighters = this.ranking.filter(hero => this.mayRelive(hero) && this.recordOf(hero).place === this)
      if (fighters.length < 2 || !fighters.some(({ player }) => player)) this.close()
      else if (fallen.ownZone === this) fallen.comeHome()
    })
  }

  protected override farewellTo(hero: Hero) {
    const isPaid = this.isOver || this.mayRelive(hero)
    return isPaid ? super.farewellTo(hero) : '大乱斗结束后，将按最终排名发放奖励'
  }

  /** With those who have fought in another melee of the same hour. */
  protected override listPlaces() {
    const isOfHour = (role: Role) => findRecord(role, this.copyId)?.since === this.since
    const others = lastRun(this.world, this.copyId).filter(
      ({ role }) => isOfHour(role) && !this.ranking.some(hero => hero.role === role),
    )
    return [...super.listPlaces(), ...others]
      .sort((one, other) => other.score - one.score)
      .map((each, i) => ({ ...each, place: i + 1 }))
  }

  private livesOf(hero: Hero) {
    return LIVES - this.recordOf(hero).falls
  }

  protected override tellAll() {
    const { company } = this
    const rows = this.ranking.map((hero, i) =>
      filled(LuanDou2RankInfo, {
        userId: hero.id,
        online: company.includes(hero) ? 1 : 0,
        sign: this.livesOf(hero),
        rank: i + 1,
        score: this.scoreOf(hero),
        nick: hero.role.self.nick,
      }),
    )
    for (const { player, id } of company) {
      const self = rows.find(({ userId }) => userId === id)
      if (self) player?.post(luanDou2Reply, { players: rows, self })
    }
  }
}
