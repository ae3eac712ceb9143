import { AnimaTypeTable } from '../../../src/data/AnimaTypeTable'
import type { Point } from '../../../src/engine/geometry'
import { PlayerPropertyRecord } from '../../../src/features/player/PlayerRecords'
import { filled } from '../../../src/net/wire'
import type { Role } from '../Role'
import { TRAITS } from '../strength'
import type { Fighter } from './Fighter'
import { canUseSkill, revive, tryAttack } from './fighting'
import { Hero } from './Hero'
import { Monster } from './Monster'
import { moveToZone } from './moveToZone'
import { distance, pointTowards } from './space'
import { TICK_MS } from './ticks'
import { broadcastPath } from './walking'
import type { Zone } from './Zone'

/** Bots mount for longer ways than this, in pixels. */
const MIN_RIDE_DISTANCE = 600
const HUNTING_RADIUS = 450
/** Bots stop hunting when only this many monsters are left around their target. */
const MIN_MONSTERS_LEFT = 4
/** Bots attack from slightly closer than the skill's range. */
const REACH_MARGIN = 40
/** Closer together, the names and pets of resting bots would overlap. */
const MIN_REST_DISTANCE = 100
const REVIVAL_DELAY_MS = 8000
const COURTESY_MS = 2000
/** The length of the client's attack animation, in milliseconds. A bot that moved earlier would slide in its attack pose. */
const ATTACK_POSE_MS = (AnimaTypeTable.playerAttack.unreplaceTime * 1000) / 60
/** How long a bot takes to answer an invitation, in milliseconds. */
const MIN_ANSWER_DELAY_MS = 1000
const MAX_ANSWER_DELAY_MS = 3000
/** Spreads bots that are neighbours in the list over the town. */
const START_SPACING = 6
/** Every fourth bot declines all invitations. */
const LONER_INTERVAL = 4

/** A character that the server plays: it strolls between its resting places, or hunts monsters around them. */
export class Bot extends Hero {
  private target: Fighter | undefined
  private restsUntil = 0
  private diedAt = 0
  private attackedAt = 0
  private borrowedProperties: PlayerPropertyRecord | null = null
  private strengthFactor = 1
  /** The borrowed properties for each player in the fight. */
  private readonly propertiesByPlayer = new Map<Role, PlayerPropertyRecord>()

  constructor(
    role: Role,
    readonly homeMapId: number,
    private readonly restingPlaces: readonly Readonly<Point>[],
    private readonly index: number,
    private readonly isHunter = false,
  ) {
    super(role)
  }

  /** Whether the bot accepts invitations to teams, friendships and marriages. */
  get acceptsInvitations() {
    return this.index % LONER_INTERVAL !== LONER_INTERVAL - 1
  }

  protected override get properties() {
    return this.borrowedProperties ?? super.properties
  }

  /** Answers an invitation after a moment. */
  answerInvitation(answer: (isWilling: boolean) => void) {
    const { clock, random } = this.role.world
    const delay = MIN_ANSWER_DELAY_MS + random() * (MAX_ANSWER_DELAY_MS - MIN_ANSWER_DELAY_MS)
    clock.after(delay, () => answer(this.acceptsInvitations))
  }

  /** Bots leave a respawned monster to the players for a moment: their attacks take a round trip to arrive. */
  override leavesToPlayers(foe: Fighter) {
    return foe instanceof Monster && this.role.world.clock.now - foe.respawnedAt < COURTESY_MS
  }

  override comeHome() {
    this.borrowedProperties = null
    this.hp = this.maxHp
    const home = this.role.world.zones.get(this.homeMapId)
    const free = this.listFreeRestingPlaces(home)
    moveToZone(this, home, free[(this.index * START_SPACING) % free.length] ?? home.arrival)
  }

  /** Borrows the player's properties, multiplied by the factor, until the bot returns home. */
  matchStrengthOf(hero: Hero, factor = 1) {
    this.strengthFactor = factor
    this.propertiesByPlayer.clear()
    this.borrowedProperties = this.copyProperties(hero.role)
  }

  /** Adapts to another player if he is stronger. Weaker players still meet the bot at their own strength. */
  growToMatch(hero: Hero) {
    if (!this.borrowedProperties) return
    const { hp, maxHp } = this
    const match = this.copyProperties(hero.role)
    if (match.maxHP <= maxHp) return
    this.borrowedProperties = match
    this.hp = Math.ceil((hp / maxHp) * this.maxHp)
    this.broadcastHp()
  }

  /** Against a weaker player the bot's attack is capped at that player's borrowed value. */
  override attackAgainst(enemy: Fighter) {
    const match = this.propertiesAgainst(enemy)
    return match ? Math.min(this.attack, match.attack) : this.attack
  }

  /** The same for its HP and defence. */
  override vitalsAgainst(enemy: Fighter) {
    const { maxHp, defence } = this
    const match = this.propertiesAgainst(enemy)
    if (!match) return this
    return { maxHp: Math.min(maxHp, match.maxHP), defence: Math.min(defence, match.defense) }
  }

  /** Against a player a bot's critical, hit and dodge rates are capped at that player's own. */
  override traitOf(trait: number, enemy?: Fighter) {
    const [own, match] = [super.traitOf(trait), enemy && this.propertiesAgainst(enemy)]
    return match ? Math.min(own, match.propertys[TRAITS.indexOf(trait)] ?? 0) : own
  }

  /** Taken when the player enters the fight, so that later improvements give him an advantage. */
  private propertiesAgainst(enemy: Fighter) {
    if (!this.borrowedProperties || !(enemy instanceof Hero) || !enemy.isPlayerControlled) return
    return this.propertiesByPlayer.get(enemy.role) ?? this.copyProperties(enemy.role)
  }

  private copyProperties(role: Role) {
    const { maxHP, attack, defense, propertys } = role.self.properties
    const life = Math.round(maxHP * this.strengthFactor)
    const match = filled(PlayerPropertyRecord, {
      maxHP: life,
      currentHp: life,
      attack: Math.round(attack * this.strengthFactor),
      defense,
      propertys,
    })
    this.propertiesByPlayer.set(role, match)
    return match
  }

  override tick(now: number) {
    super.tick(now)
    const { zone } = this
    if (!zone || this.isDazed) return
    if (this.isDead) {
      if (now >= this.diedAt + REVIVAL_DELAY_MS) revive(this, zone.respawnPointOf(this))
      return
    }
    const wasWalking = this.isWalking
    this.walkAlongPath(TICK_MS / 1000)
    if (wasWalking && !this.isWalking) {
      this.restsUntil = now + 2000 + zone.world.random() * 10000
      this.setRiding(false)
    }
    const isAtHome = zone.map.mapId === this.homeMapId
    if (this.isHunter || !isAtHome) this.hunt(zone, isAtHome)
    if (!this.target && this.canSetOut && isAtHome && now >= this.restsUntil) this.stroll(zone)
  }

  private get canSetOut() {
    return !this.isWalking && this.role.world.clock.now >= this.attackedAt + ATTACK_POSE_MS
  }

  protected override die(by: Fighter) {
    super.die(by)
    this.diedAt = this.role.world.clock.now
    this.target = undefined
  }

  private hunt(zone: Zone, isAtHome: boolean) {
    const { target } = this
    // The target may have left the map, reconnected with a new `Hero`, or died.
    if (target && (zone.findFighter(target.kind, target.id) !== target || !zone.isFoe(this, target)))
      this.target = undefined
    if (!this.target && this.isWalking) return
    this.target ??= zone.findNearest(
      zone.listFoes(this),
      this.pos,
      foe => !isAtHome || (distance(foe.pos, this.pos) < HUNTING_RADIUS && !isLeftAlone(zone, foe)),
    )
    // On its home map a bot uses only the plain attack, or it would kill a whole group of monsters at once.
    const skills = isAtHome ? zone.skillsOf(this).slice(0, 1) : zone.skillsOf(this)
    const skill = skills.findLast(row => canUseSkill(this, row))
    if (!this.target || !skill) return
    if (distance(this.target.pos, this.pos) <= skill.distance) {
      if (tryAttack(this, zone, skill, this.target, this.target.pos)) this.attackedAt = zone.world.clock.now
    } else if (this.canSetOut) {
      this.goTo(zone, pointTowards(this.target.pos, this.pos, skill.distance - REACH_MARGIN))
    }
  }

  /** Leaves out places inside houses, and those where somebody else stands or is going to. */
  private listFreeRestingPlaces({ ground, heroes }: Zone) {
    const taken = [...heroes].map(({ path, pos }) => path.at(-1) ?? pos)
    return this.restingPlaces.filter(
      place => ground.isOpen(place) && taken.every(other => distance(other, place) >= MIN_REST_DISTANCE),
    )
  }

  private stroll(zone: Zone) {
    const free = this.listFreeRestingPlaces(zone)
    const place = free[Math.floor(zone.world.random() * free.length)]
    if (!place) return
    if (distance(place, this.pos) > MIN_RIDE_DISTANCE && this.canRide) this.setRiding(true)
    this.goTo(zone, place)
  }

  private goTo(zone: Zone, place: Readonly<Point>) {
    broadcastPath(this, zone.ground.findPath(this.pos, place))
  }
}

/** Bots leave monsters near a player to him, and never empty an area: players with a task there must find some. */
function isLeftAlone(zone: Zone, foe: Fighter) {
  const isNear = ({ pos }: Fighter) => distance(pos, foe.pos) < HUNTING_RADIUS
  const living = [...zone.monsters.values()].filter(monster => !monster.isDead && isNear(monster))
  return (
    living.length <= MIN_MONSTERS_LEFT ||
    [...zone.heroes].some(hero => !(hero instanceof Bot) && isNear(hero))
  )
}
