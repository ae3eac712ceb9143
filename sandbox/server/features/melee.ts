import { LuanDou2RankInfo, meleeReply } from '../../../src/features/events/eventMessages'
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
import { EventInstance, type EventRules, findRecordOfOpenRun } from './events/EventInstance'

const rules: EventRules = {
  copyId: copies.LUANDOU2_COPYID,
  map: eventMaps.melee,
  size: 10,
  awardType: 30,
  botStrength: 0.4,
}
const LIVES = 3
const POINTS_PER_KILL = 10
/** The code with which `COPY_ENTER` refuses a player who has no life left. */
const NO_LIFE = 6
/** Time to see the loser fall, in milliseconds. */
const END_DELAY = 2500
/** The last player waits this long for rivals who have lost their connection, in milliseconds. */
const WAITING_TIME = 60_000
const START_DISTANCE = 420

/** A timed event: everybody fights everybody, with three lives. */
export default function addMelee(world: World) {
  addEvent(world, {
    rules,
    make: hero => new Melee(hero, rules),
    findRefusal: ({ role }) =>
      (findRecordOfOpenRun(role, rules.copyId)?.deaths ?? 0) >= LIVES ? NO_LIFE : 0,
  })
}

class Melee extends EventInstance {
  private startCount = 0
  private stopWaiting = () => {}

  override mayRevive(hero: Hero) {
    return this.livesOf(hero) > 0
  }

  override leave(hero: Hero) {
    super.leave(hero)
    this.awaitRivals()
  }

  protected override addFighter(hero: Hero) {
    super.addFighter(hero)
    this.awaitRivals()
  }

  /** A player who is still alone after this time has won. */
  private awaitRivals() {
    this.stopWaiting()
    this.stopWaiting = this.world.clock.after(WAITING_TIME, () => {
      const [last, ...others] = this.participants
      if (last?.player && others.length === 0) this.close()
    })
  }

  /** Players who have lost all their lives are rewarded at the end, too. */
  protected override get playersAtEnd() {
    const fallen = this.ranking.filter(hero => hero.player && !this.mayRevive(hero))
    return [...new Set([...super.playersAtEnd, ...fallen])]
  }

  /**
   * The client's order: with the same score, fighters who are still here come first, and then those with more lives.
   */
  protected override compare(one: Hero, other: Hero) {
    const isHere = (hero: Hero) => Number(hero.assignedZone === this)
    return super.compare(one, other) || isHere(other) - isHere(one) || this.livesOf(other) - this.livesOf(one)
  }

  protected override chooseStartPoint() {
    const ring = around(arenaPlaces.middle, rules.size, START_DISTANCE)
    return ring[this.startCount++ % ring.length]
  }

  protected override handleDefeat(fallen: Hero, by: Hero) {
    this.addScore(by, POINTS_PER_KILL)
    this.recordOf(fallen).deaths++
    this.sendStateToAll()
    if (this.mayRevive(fallen)) return
    this.world.clock.after(END_DELAY, () => {
      // Includes fighters who have lost their connection.
      const fighters = this.ranking.filter(
        hero => this.mayRevive(hero) && this.recordOf(hero).instance === this,
      )
      if (fighters.length < 2 || !fighters.some(({ player }) => player)) this.close()
      else if (fallen.assignedZone === this) fallen.comeHome()
    })
  }

  protected override farewellTo(hero: Hero) {
    const isPaid = this.isOver || this.mayRevive(hero)
    return isPaid ? super.farewellTo(hero) : '大乱斗结束后，将按最终排名发放奖励'
  }

  /** Includes the fighters of other melees of the same run. */
  protected override listPlaces() {
    const isOfHour = (role: Role) => findRecord(role, this.copyId)?.startedAt === this.since
    const others = lastRun(this.world, this.copyId).filter(
      ({ role }) => isOfHour(role) && !this.ranking.some(hero => hero.role === role),
    )
    return [...super.listPlaces(), ...others]
      .sort((one, other) => other.score - one.score)
      .map((each, i) => ({ ...each, place: i + 1 }))
  }

  private livesOf(hero: Hero) {
    return LIVES - this.recordOf(hero).deaths
  }

  protected override sendStateToAll() {
    const { participants } = this
    const rows = this.ranking.map((hero, i) =>
      filled(LuanDou2RankInfo, {
        userId: hero.id,
        online: participants.includes(hero) ? 1 : 0,
        sign: this.livesOf(hero),
        rank: i + 1,
        score: this.scoreOf(hero),
        nick: hero.role.self.nick,
      }),
    )
    for (const { player, id } of participants) {
      const self = rows.find(({ userId }) => userId === id)
      if (self) player?.post(meleeReply, { players: rows, self })
    }
  }
}
