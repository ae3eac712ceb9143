import type { Point } from '../../../src/engine/geometry'
import { PlayerPropertyRecord } from '../../../src/features/player/PlayerRecords'
import { filled } from '../../../src/net/wire'
import type { Role } from '../Role'
import { TRAITS } from '../strength'
import { bring } from './bring'
import type { Fighter } from './Fighter'
import { attack, isReady, relive } from './fighting'
import { Hero } from './Hero'
import { Monster } from './Monster'
import { BEAT } from './pace'
import { distance, towards } from './space'
import { tellWay } from './walking'
import type { Zone } from './Zone'

/** So far it is worth mounting. */
const RIDE_DISTANCE = 600
const HUNTING_GROUND = 450
/** So many of them are left alone. */
const DEN = 4
/** Everybody strikes from a little nearer than he could. */
const RESERVE = 40
/** Nearer to each other, their names and pets would lie over each other. */
const MIN_REST_DISTANCE = 100
const DEATH_TIME = 8000
const COURTESY = 2000
/** He thinks for so long before he answers, in milliseconds. */
const SHORTEST_THOUGHT = 1000
const LONGEST_THOUGHT = 3000
/** Neighbours in the list do not begin as neighbours in town. */
const APART = 6
/** One of so many wants nothing of others. */
const HERMITS = 4

/** Plays without a client: he strolls from place to place and rests there, or hunts what lives around it. */
export class Wayfarer extends Hero {
  private prey: Fighter | undefined
  private restsUntil = 0
  private diedAt = 0
  private lent: PlayerPropertyRecord | null = null
  private lentFactor = 1
  /** What he would borrow from each player who has come. */
  private readonly matches = new Map<Role, PlayerPropertyRecord>()

  constructor(
    role: Role,
    readonly homeId: number,
    private readonly haunts: readonly Readonly<Point>[],
    private readonly index: number,
    private readonly isHunter = false,
  ) {
    super(role)
  }

  /** Whether he joins who invites him, becomes a friend, marries. */
  get isWilling() {
    return this.index % HERMITS !== HERMITS - 1
  }

  protected override get properties() {
    return this.lent ?? super.properties
  }

  /** Somebody has asked him something. */
  decide(answer: (isWilling: boolean) => void) {
    const { clock, chance } = this.role.world
    const thought = SHORTEST_THOUGHT + chance() * (LONGEST_THOUGHT - SHORTEST_THOUGHT)
    clock.after(thought, () => answer(this.isWilling))
  }

  /** Who has just come back is the players' first, whose word travels. */
  override spares(foe: Fighter) {
    return foe instanceof Monster && this.role.world.clock.now - foe.backSince < COURTESY
  }

  override comeHome() {
    this.lent = null
    this.hp = this.maxHp
    const home = this.role.world.zones.get(this.homeId)
    const free = this.listFreeHaunts(home)
    bring(this, home, free[(this.index * APART) % free.length] ?? home.arrival)
  }

  /** As strong as somebody, or so many times as strong, until he is home again. */
  matchWith(hero: Hero, factor = 1) {
    this.lentFactor = factor
    this.matches.clear()
    this.lent = this.noteMatch(hero.role)
  }

  /** Somebody has come who may be stronger: to the others he stays as he was. */
  growWith(hero: Hero) {
    if (!this.lent) return
    const { hp, maxHp } = this
    const match = this.noteMatch(hero.role)
    if (match.maxHP <= maxHp) return
    this.lent = match
    this.hp = Math.ceil((hp / maxHp) * this.maxHp)
    this.tellLife()
  }

  /** Whoever is weaker is struck as he would be alone. */
  override attackOn(enemy: Fighter) {
    const match = this.findMatch(enemy)
    return match ? Math.min(this.attack, match.attack) : this.attack
  }

  /** And strikes as he would. */
  override bodyFor(enemy: Fighter) {
    const { maxHp, defence } = this
    const match = this.findMatch(enemy)
    if (!match) return this
    return { maxHp: Math.min(maxHp, match.maxHP), defence: Math.min(defence, match.defense) }
  }

  /** With no more luck than he would have alone. */
  override traitOf(trait: number, enemy?: Fighter) {
    const [own, match] = [super.traitOf(trait), enemy && this.findMatch(enemy)]
    return match ? Math.min(own, match.propertys[TRAITS.indexOf(trait)] ?? 0) : own
  }

  /** As he was when he came: what makes him stronger since then is his gain. */
  private findMatch(enemy: Fighter) {
    if (!this.lent || !(enemy instanceof Hero) || !enemy.isPlayed) return
    return this.matches.get(enemy.role) ?? this.noteMatch(enemy.role)
  }

  private noteMatch(role: Role) {
    const { maxHP, attack, defense, propertys } = role.self.properties
    const life = Math.round(maxHP * this.lentFactor)
    const match = filled(PlayerPropertyRecord, {
      maxHP: life,
      currentHp: life,
      attack: Math.round(attack * this.lentFactor),
      defense,
      propertys,
    })
    this.matches.set(role, match)
    return match
  }

  override beat(now: number) {
    super.beat(now)
    const { zone } = this
    if (!zone || this.isDazed) return
    if (this.isDead) {
      if (now >= this.diedAt + DEATH_TIME) relive(this, zone.refugeOf(this))
      return
    }
    const wasWalking = this.isWalking
    this.walkOn(BEAT / 1000)
    if (wasWalking && !this.isWalking) {
      this.restsUntil = now + 2000 + zone.world.chance() * 10000
      this.mount(false)
    }
    const isAtHome = zone.map.mapId === this.homeId
    if (this.isHunter || !isAtHome) this.hunt(zone, isAtHome)
    if (!this.prey && !this.isWalking && isAtHome && now >= this.restsUntil) this.stroll(zone)
  }

  protected override die(by: Fighter) {
    super.die(by)
    this.diedAt = this.role.world.clock.now
    this.prey = undefined
  }

  private hunt(zone: Zone, isAtHome: boolean) {
    const { prey } = this
    // Who has left, lost his line or was replaced lives on, but not there.
    if (prey && (zone.findFighter(prey.kind, prey.id) !== prey || !zone.isFoe(this, prey)))
      this.prey = undefined
    if (!this.prey && this.isWalking) return
    this.prey ??= zone.findNearest(
      zone.listFoes(this),
      this.pos,
      foe => !isAtHome || (distance(foe.pos, this.pos) < HUNTING_GROUND && !isSpared(zone, foe)),
    )
    // At home a single one at a time, or he strikes down a whole den.
    const skills = isAtHome ? zone.skillsOf(this).slice(0, 1) : zone.skillsOf(this)
    const skill = skills.findLast(row => isReady(this, row))
    if (!this.prey || !skill) return
    if (distance(this.prey.pos, this.pos) <= skill.distance)
      attack(this, zone, skill, this.prey, this.prey.pos)
    else if (!this.isWalking) {
      this.goTo(zone, towards(this.prey.pos, this.pos, skill.distance - RESERVE))
    }
  }

  /** His resting places that do not lie in a house, and where nobody else stands or is going to. */
  private listFreeHaunts({ ground, heroes }: Zone) {
    const taken = [...heroes].map(({ path, pos }) => path.at(-1) ?? pos)
    return this.haunts.filter(
      place => ground.isOpen(place) && taken.every(other => distance(other, place) >= MIN_REST_DISTANCE),
    )
  }

  private stroll(zone: Zone) {
    const free = this.listFreeHaunts(zone)
    const haunt = free[Math.floor(zone.world.chance() * free.length)]
    if (!haunt) return
    if (distance(haunt, this.pos) > RIDE_DISTANCE && this.canRide) this.mount(true)
    this.goTo(zone, haunt)
  }

  private goTo(zone: Zone, place: Readonly<Point>) {
    tellWay(this, zone.ground.findWay(this.pos, place))
  }
}

/** What lives around a player is his, and no den is hunted empty: who is sent there must find something. */
function isSpared(zone: Zone, foe: Fighter) {
  const isNear = ({ pos }: Fighter) => distance(pos, foe.pos) < HUNTING_GROUND
  const living = [...zone.monsters.values()].filter(monster => !monster.isDead && isNear(monster))
  return living.length <= DEN || [...zone.heroes].some(hero => !(hero instanceof Wayfarer) && isNear(hero))
}
