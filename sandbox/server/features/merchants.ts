import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import { merchantsReply } from '../../../src/features/events/eventMessages'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { buffStates } from '../../content/ids'
import { roadPlaces } from '../../content/places'
import type { RunRecord } from '../RunRecord'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { distance } from '../world/space'
import { addEvent } from './events/addEvent'
import { EventInstance, type EventRules } from './events/EventInstance'

const rules: EventRules = {
  copyId: copies.TGPS_COPYID,
  map: eventMaps.merchants,
  size: 8,
  botStrength: 0.45,
}
/** Each merchant starts with this many goods. The client marks players who have more than 500. */
const STARTING_GOODS = 1000
/** The share of the loser's goods that a robber takes. */
const LOOT_SHARE = 0.2
/** The server accepts goods within this distance from the goal, in pixels. Clients deliver them within 200 pixels. */
const DELIVERY_DISTANCE = 300
/** A client leaves by itself five seconds after the delivery. After this time the server moves the player out. */
const LEAVE_SECONDS = 7

/** Bots wait for merchants at these places. */
const AMBUSHES = [roadPlaces.ford, roadPlaces.pass, roadPlaces.inn, roadPlaces.bend]
/** Bots only attack merchants who are this close to their ambush, in pixels. A merchant who runs on gets away. */
const ROBBING_RADIUS = 500

/** A timed event: players carry goods down a long road, and rob each other. */
export default function addMerchants(world: World) {
  addEvent(world, { rules, make: hero => new MerchantRoad(hero, rules) })
  world.zones.register(ProtocolCodes.TGPS_GET_AWARD, (hero, zone) => {
    if (zone instanceof MerchantRoad) zone.deliverGoods(hero)
  })
}

class MerchantRoad extends EventInstance {
  /** Players who have delivered their goods. */
  private readonly arrived = new Set<Hero>()
  /** Where each bot waits. */
  private readonly ambushes = new Map<Hero, Readonly<Point>>()

  deliverGoods(hero: Hero) {
    const { player } = hero
    if (!player || hero.isDead || this.arrived.has(hero)) return
    if (distance(hero.pos, roadPlaces.goal) > DELIVERY_DISTANCE) return
    const { clock } = this.world
    this.arrived.add(hero)
    // Protects the player from robbers until he leaves.
    hero.addBuff(buffStates.shielded, LEAVE_SECONDS, clock.now, hero)
    this.endRunOf(hero)
    player.send(ProtocolCodes.TGPS_GET_AWARD)
    clock.after(LEAVE_SECONDS * 1000, () => {
      if (hero.assignedZone === this) hero.comeHome()
    })
  }

  override isFoe(hero: Hero, other: Hero) {
    const ambush = this.ambushes.get(hero)
    // Bots do not rob each other. Otherwise they would be busy when a player comes.
    if (ambush && (this.ambushes.has(other) || distance(other.pos, ambush) > ROBBING_RADIUS)) return false
    return !this.arrived.has(hero) && !this.arrived.has(other) && super.isFoe(hero, other)
  }

  protected override addFighter(hero: Hero) {
    super.addFighter(hero)
    this.sendStateToAll()
  }

  protected override initRecord(_hero: Hero, record: RunRecord) {
    record.score = STARTING_GOODS
  }

  /** Players start at the beginning of the road, bots on the way. */
  protected override chooseStartPoint(hero: Hero) {
    if (hero.player) return roadPlaces.start
    const ambush = this.ambushes.get(hero) ?? AMBUSHES[this.ambushes.size % AMBUSHES.length]
    this.ambushes.set(hero, ambush)
    return ambush
  }

  protected override handleDefeat(fallen: Hero, robber: Hero) {
    const loot = Math.floor(this.scoreOf(fallen) * LOOT_SHARE)
    this.addScore(fallen, -loot)
    this.addScore(robber, loot)
    this.sendStateToAll()
  }

  /** Pays a player for the goods that he has delivered. Goods that are still on the road are worth nothing. */
  protected override rewardAtEnd(hero: Hero) {
    if (!this.arrived.has(hero)) return
    const [awards = []] = this.mission.awards
    const share = this.scoreOf(hero) / STARTING_GOODS
    this.reward(
      hero,
      awards.map(([id, count]) => [id, Math.round(count * share)]),
    )
  }

  protected override getLeaveMessage(hero: Hero) {
    return this.isOver ? super.getLeaveMessage(hero) : '货物尚未送达，活动结束前可回来继续护送'
  }

  protected override sendStateToAll() {
    const players = this.participants.map(hero => ({ userId: hero.id, goods: this.scoreOf(hero) }))
    for (const { player } of this.participants) player?.post(merchantsReply, { players })
  }
}
