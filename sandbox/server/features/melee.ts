import { RankAwardType } from '../../../src/data/templates/RankAwardTemplateList'
import { LuanDou2RankInfo, meleeReply } from '../../../src/features/events/eventMessages'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { arenaPlaces, around } from '../../content/places'
import { lastRun } from '../eventRuns'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { findRecord } from '../RunRecord'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { addEvent, EventRefusal } from './events/addEvent'
import { EventInstance, type EventRules } from './events/EventInstance'
import { findRecordOfOpenRun } from './events/openRun'

const rules: EventRules = {
  copyId: copies.LUANDOU2_COPYID,
  map: eventMaps.melee,
  size: 10,
  awardType: RankAwardType.melee,
  botStrength: 0.4,
}
const LIVES = 3
const POINTS_PER_KILL = 10
/** The players stay for a moment to see the loser fall. */
const LEAVE_DELAY_MS = 2500
/** The last player waits this long for rivals who have lost their connection. */
const RIVAL_WAIT_MS = 60_000
/** The fighters start on a circle of this radius. */
const START_RADIUS = 420

/** A timed event: everybody fights everybody, with three lives. */
export default function addMelee(world: World) {
  addEvent(world, { rules, make: hero => new Melee(hero, rules), findRefusal })
}

function findRefusal({ role }: ActivePlayer) {
  const { deaths } = findRecordOfOpenRun(role, rules.copyId) ?? { deaths: 0 }
  return deaths >= LIVES ? EventRefusal.noLivesLeft : undefined
}

class Melee extends EventInstance {
  private usedStartPoints = 0
  private cancelRivalWait = () => {}

  override mayRevive(hero: Hero) {
    return this.livesOf(hero) > 0
  }

  private livesOf(hero: Hero) {
    return LIVES - this.recordOf(hero).deaths
  }

  protected override chooseStartPoint() {
    const circle = around(arenaPlaces.middle, rules.size, START_RADIUS)
    return circle[this.usedStartPoints++ % circle.length]
  }

  protected override addFighter(hero: Hero) {
    super.addFighter(hero)
    this.awaitRivals()
  }

  override leave(hero: Hero) {
    super.leave(hero)
    this.awaitRivals()
  }

  /** A player who is alone wins unless another fighter comes within `RIVAL_WAIT_MS`. */
  private awaitRivals() {
    this.cancelRivalWait()
    this.cancelRivalWait = this.world.clock.after(RIVAL_WAIT_MS, () => {
      const [last, ...others] = this.participants
      if (last?.player && others.length === 0) this.close()
    })
  }

  protected override handleDefeat(fallen: Hero, winner: Hero) {
    this.addScore(winner, POINTS_PER_KILL)
    this.recordOf(fallen).deaths++
    this.sendStateToAll()
    if (!this.mayRevive(fallen)) this.world.clock.after(LEAVE_DELAY_MS, () => this.removeFallen(fallen))
  }

  /** A fighter without lives leaves. If he leaves no opponents behind, or no players, the melee ends for all. */
  private removeFallen(fallen: Hero) {
    // Includes fighters who have lost their connection.
    const survivors = this.ranking.filter(
      hero => this.mayRevive(hero) && this.recordOf(hero).instance === this,
    )
    const canGoOn = survivors.length >= 2 && survivors.some(({ player }) => player)
    if (!canGoOn) this.close()
    else if (fallen.assignedZone === this) fallen.comeHome()
  }

  /** Players who have lost all their lives are rewarded at the end, too. */
  protected override get playersAtEnd() {
    const fallen = this.ranking.filter(hero => hero.player && !this.mayRevive(hero))
    return [...new Set([...super.playersAtEnd, ...fallen])]
  }

  protected override getLeaveMessage(hero: Hero) {
    const isPaidLater = !this.isOver && !this.mayRevive(hero)
    return isPaidLater ? '大乱斗结束后，将按最终排名发放奖励' : super.getLeaveMessage(hero)
  }

  /**
   * The client's order: with the same score, fighters who are still here come first, and then those with more lives.
   */
  protected override compare(one: Hero, other: Hero) {
    const isHere = (hero: Hero) => Number(this.participants.includes(hero))
    return super.compare(one, other) || isHere(other) - isHere(one) || this.livesOf(other) - this.livesOf(one)
  }

  /** Lists all fighters of this run of the event, also those of other instances. */
  protected override listResults() {
    const isOfThisRun = (role: Role) => findRecord(role, this.copyId)?.startedAt === this.startedAt
    const others = lastRun(this.world, this.copyId).filter(
      ({ role }) => isOfThisRun(role) && !this.ranking.some(hero => hero.role === role),
    )
    return [...super.listResults(), ...others]
      .sort((one, other) => other.score - one.score)
      .map((result, i) => ({ ...result, rank: i + 1 }))
  }

  protected override sendStateToAll() {
    const { participants } = this
    const players = this.ranking.map((hero, i) =>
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
      const self = players.find(({ userId }) => userId === id)
      if (self) player?.post(meleeReply, { players, self })
    }
  }
}
