import type { Point } from '../../../src/engine/geometry'
import type { Role } from '../Role'
import { careerSkills } from '../rows'
import type { Fighter } from './Fighter'
import { attack, isReady, relive } from './fighting'
import { Hero } from './Hero'
import type { Monster } from './Monster'
import { BEAT } from './pace'
import { distance, towards } from './space'
import { tellWay } from './walking'
import type { Zone } from './Zone'

/** So far it is worth mounting. */
const RIDE_DISTANCE = 600
const HUNTING_GROUND = 450
/** Everybody strikes from a little nearer than he could. */
const RESERVE = 40
const DEATH_TIME = 8000

/** Plays without a client: he strolls from place to place and rests there, or hunts what lives around it. */
export class Wayfarer extends Hero {
  private prey: Monster | undefined
  private restsUntil = 0
  private diedAt = 0

  constructor(
    role: Role,
    private readonly haunts: readonly Readonly<Point>[],
    private readonly isHunter: boolean,
  ) {
    super(role)
  }

  override beat(now: number) {
    super.beat(now)
    const { zone } = this
    if (!zone || this.isDazed) return
    if (this.isDead) {
      if (now >= this.diedAt + DEATH_TIME) relive(this, zone.arrival)
      return
    }
    const wasWalking = this.isWalking
    this.walkOn(BEAT / 1000)
    if (wasWalking && !this.isWalking) this.restsUntil = now + 2000 + zone.world.chance() * 10000
    if (this.isHunter) this.hunt(zone, now)
    if (!this.prey && !this.isWalking && now >= this.restsUntil) this.stroll(zone)
  }

  protected override die(by: Fighter) {
    super.die(by)
    this.diedAt = this.zone!.world.clock.now
    this.prey = undefined
  }

  private hunt(zone: Zone, now: number) {
    if (this.prey?.isDead) this.prey = undefined
    if (!this.prey && this.isWalking) return
    this.prey ??= zone.findNearest(
      zone.monsters.values(),
      this.pos,
      monster => !monster.isDead && distance(monster.pos, this.pos) < HUNTING_GROUND,
    )
    const skill = careerSkills(this.role.self.career).findLast(row => isReady(this, row, now))
    if (!this.prey || !skill) return
    if (distance(this.prey.pos, this.pos) <= skill.distance)
      attack(this, zone, skill, this.prey, this.prey.pos)
    else if (!this.isWalking) {
      this.goTo(zone, towards(this.prey.pos, this.pos, skill.distance - RESERVE))
    }
  }

  private stroll(zone: Zone) {
    const haunt = this.haunts[Math.floor(zone.world.chance() * this.haunts.length)]!
    if (distance(haunt, this.pos) > RIDE_DISTANCE && this.canRide) this.mount(true)
    this.goTo(zone, haunt)
  }

  private goTo(zone: Zone, place: Readonly<Point>) {
    tellWay(this, zone.ground.findWay(this.pos, place))
  }
}
