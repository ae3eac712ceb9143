import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { tgpsReply } from '../../../src/features/events/eventMessages'
import { copies } from '../../content/copies'
import { eventMaps } from '../../content/eventWorld'
import { buffStates } from '../../content/ids'
import { around, roadPlaces } from '../../content/places'
import type { RunRecord } from '../RunRecord'
import type { World } from '../World'
import type { Hero } from '../world/Hero'
import { distance } from '../world/space'
import { addEvent } from './events/addEvent'
import { EventPlace, type EventRules } from './events/EventPlace'

const rules: EventRules = {
  copyId: copies.TGPS_COPYID,
  map: eventMaps.merchants,
  size: 8,
  strength: 0.45,
}
/** What everybody sets out with. The client shows 500 and less over nobody's head. */
const GOODS = 1000
/** Of it the robber takes a fifth. */
const LOOT = 0.2
/** The client asks at 200. */
const REACH = 300
/** The client leaves five seconds after the answer; who doesn't is led out, in seconds. */
const FAREWELL = 7

/** Everybody carries goods down a long road, and takes from the others what he can. */
export default function addMerchants(world: World) {
  addEvent(world, { rules, make: hero => new MerchantRoad(hero, rules) })
  world.zones.register(ProtocolCodes.TGPS_GET_AWARD, (hero, zone) => {
    if (zone instanceof MerchantRoad) zone.handIn(hero)
  })
}

class MerchantRoad extends EventPlace {
  private readonly arrived = new Set<Hero>()
  private ambushes = 0

  handIn(hero: Hero) {
    const { player } = hero
    if (!player || hero.isDead || this.arrived.has(hero)) return
    if (distance(hero.pos, roadPlaces.goal) > REACH) return
    const { clock } = this.world
    this.arrived.add(hero)
    // Nobody robs him any more.
    hero.suffer(buffStates.shielded, FAREWELL, clock.now, hero)
    this.retire(hero)
    player.send(ProtocolCodes.TGPS_GET_AWARD)
    clock.after(FAREWELL * 1000, () => {
      if (hero.ownZone === this) hero.comeHome()
    })
  }

  override isFoe(hero: Hero, other: Hero) {
    return !this.arrived.has(hero) && !this.arrived.has(other) && super.isFoe(hero, other)
  }

  protected override seat(hero: Hero) {
    super.seat(hero)
    this.tellAll()
  }

  protected override begin(_hero: Hero, record: RunRecord) {
    record.score = GOODS
  }

  /** Wayfarers are on their way already, and lie in wait at its bends. */
  protected override chooseStart(hero: Hero) {
    if (hero.player) return roadPlaces.start
    const { ford, pass, inn, bend } = roadPlaces
    const [i, ambush] = [this.ambushes++, [ford, pass, inn, bend]]
    return around(ambush[i % ambush.length]!, 3, 120)[i % 3]!
  }

  protected override defeated(fallen: Hero, by: Hero) {
    const loot = Math.floor(this.scoreOf(fallen) * LOOT)
    this.score(fallen, -loot)
    this.score(by, loot)
    this.tellAll()
  }

  /** What never arrived is worth nothing. */
  protected override finish(hero: Hero) {
    if (!this.arrived.has(hero)) return
    const share = this.scoreOf(hero) / GOODS
    this.reward(
      hero,
      (this.mission.awards[0] ?? []).map(([id, count]) => [id!, Math.round(count! * share)]),
    )
  }

  protected override farewellTo(hero: Hero) {
    return this.isOver ? super.farewellTo(hero) : '货物尚未送达，活动结束前可回来继续护送'
  }

  protected override tellAll() {
    const players = this.company.map(hero => ({ userId: hero.id, goods: this.scoreOf(hero) }))
    for (const { player } of this.company) player?.post(tgpsReply, { players })
  }
}
