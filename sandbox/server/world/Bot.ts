import { AnimaTypeTable } from '../../../src/data/AnimaTypeTable'
import type { SkillTemplateInfo } from '../../../src/data/templates/SkillTemplateList'
import type { Point } from '../../../src/engine/geometry'
import type { Role } from '../Role'
import { TRAITS } from '../strength'
import { BorrowedStrength } from './BorrowedStrength'
import type { Fighter } from './Fighter'
import { canUseSkill, revive, tryAttack } from './fighting'
import { Hero } from './Hero'
import { Monster } from './Monster'
import { moveToZone } from './moveToZone'
import { distance, findNearest, pointAround } from './space'
import { FRAMES_PER_SECOND, TICK_MS } from './ticks'
import { broadcastPath } from './walking'
import type { Zone } from './Zone'

/** Bots mount for longer ways than this, in pixels. */
const MIN_RIDE_DISTANCE = 600
const HUNTING_RADIUS = 450
/** Bots stop hunting when only this many monsters are left around their target. */
const MIN_MONSTERS_LEFT = 4
/** Bots attack from slightly closer than the skill's range. */
const REACH_MARGIN = 40
/** Closer together, the figures, names and pets of characters would cover each other. */
const MIN_DISTANCE = 100
/** A figure with its name and title covers others who stand closer behind it than this. */
const FIGURE_WIDTH = 80
const FIGURE_HEIGHT = 180
/**
 * The directions from its target in which a bot looks for a free place to attack from, in this order. They are angles
 * in radians; 0 is the direction in which the bot stands now.
 */
const ATTACK_ANGLES = [0, 1, -1, 2, -2, 3, -3, 4, -4, 5, -5].map(step => (step * Math.PI) / 8)
const MIN_REST_MS = 2000
const MAX_REST_MS = 12_000
const REVIVAL_DELAY_MS = 8000
/** Bots wait this long after a monster's respawn before they attack it. */
const PLAYER_HEAD_START_MS = 2000
/** The length of the client's attack animation. A bot that moved earlier would slide in its attack pose. */
const ATTACK_POSE_MS = (AnimaTypeTable.playerAttack.unreplaceTime * 1000) / FRAMES_PER_SECOND
/**
 * A bot in reach of its target looks for a better place for at most this long. Otherwise a player who follows it would
 * never be attacked.
 */
const MAX_STEP_ASIDE_MS = 500
/** How long a bot takes to answer an invitation. */
const MIN_ANSWER_DELAY_MS = 1000
const MAX_ANSWER_DELAY_MS = 3000
/** Bots that follow each other in the list start this many resting places apart, to spread them over the town. */
const START_SPACING = 6
/** Every fourth bot declines all invitations. */
const LONER_INTERVAL = 4

interface BotOptions {
  homeMapId: number
  restingPlaces: readonly Readonly<Point>[]
  /** The position in the list of bots. It decides where the bot starts, and whether it accepts invitations. */
  index: number
  /** Whether the bot hunts monsters on its home map. */
  isHunter?: boolean
}

/** A character that the server plays: it strolls between its resting places, or hunts monsters around them. */
export class Bot extends Hero {
  private target: Fighter | undefined
  private restsUntil = 0
  private diedAt = 0
  private attackPoseEndsAt = 0
  /** From this time on the bot attacks from where it stands. */
  private stepsAsideUntil = 0
  /** Null while the bot has its own strength. */
  private borrowedStrength: BorrowedStrength | null = null
  readonly homeMapId: number
  private readonly restingPlaces: readonly Readonly<Point>[]
  private readonly index: number
  private readonly isHunter: boolean

  constructor(role: Role, { homeMapId, restingPlaces, index, isHunter = false }: BotOptions) {
    super(role)
    this.homeMapId = homeMapId
    this.restingPlaces = restingPlaces
    this.index = index
    this.isHunter = isHunter
  }

  /** Whether the bot accepts invitations to teams, friendships and marriages. */
  get acceptsInvitations() {
    return this.index % LONER_INTERVAL !== LONER_INTERVAL - 1
  }

  protected override get properties() {
    return this.borrowedStrength?.properties ?? super.properties
  }

  /** Answers an invitation after a moment. */
  answerInvitation(answer: (isWilling: boolean) => void) {
    const { clock, random } = this.role.world
    const delay = MIN_ANSWER_DELAY_MS + random() * (MAX_ANSWER_DELAY_MS - MIN_ANSWER_DELAY_MS)
    clock.after(delay, () => answer(this.acceptsInvitations))
  }

  /** Bots leave a respawned monster to the players for a moment: their attacks take a round trip to arrive. */
  override leavesToPlayers(foe: Fighter) {
    return foe instanceof Monster && this.role.world.clock.now - foe.respawnedAt < PLAYER_HEAD_START_MS
  }

  override comeHome() {
    this.borrowedStrength = null
    this.hp = this.maxHp
    const home = this.role.world.zones.get(this.homeMapId)
    const free = this.listFreeRestingPlaces(home)
    moveToZone(this, home, free[(this.index * START_SPACING) % free.length] ?? home.arrival)
  }

  /** Borrows the player's properties, multiplied by the factor, until the bot returns home. */
  matchStrengthOf(hero: Hero, factor = 1) {
    this.borrowedStrength = new BorrowedStrength(hero.role, factor)
  }

  /**
   * Makes the bot stronger if this player is stronger than the ones before. Weaker players still meet the bot at their
   * own strength.
   */
  growToMatch(hero: Hero) {
    const { borrowedStrength, hp, maxHp } = this
    if (!borrowedStrength) return
    const properties = borrowedStrength.copyPropertiesOf(hero.role)
    if (properties.maxHP <= maxHp) return
    borrowedStrength.properties = properties
    this.hp = Math.ceil((hp / maxHp) * this.maxHp)
    this.broadcastHp()
  }

  /** A bot matches the strongest player in the fight. Against a weaker player its attack is lowered to match him. */
  override attackAgainst(enemy: Fighter) {
    const properties = this.propertiesAgainst(enemy)
    return properties ? Math.min(this.attack, properties.attack) : this.attack
  }

  /** When a weaker player attacks the bot, the damage is calculated with HP and defence that match him. */
  override hpAndDefenceAgainst(enemy: Fighter) {
    const properties = this.propertiesAgainst(enemy)
    if (!properties) return this
    return {
      maxHp: Math.min(this.maxHp, properties.maxHP),
      defence: Math.min(this.defence, properties.defense),
    }
  }

  /** Against a player a bot's critical, hit and dodge rates are capped at that player's own. */
  override traitOf(trait: number, enemy?: Fighter) {
    const ownValue = super.traitOf(trait)
    const properties = enemy && this.propertiesAgainst(enemy)
    return properties ? Math.min(ownValue, properties.propertys[TRAITS.indexOf(trait)] ?? 0) : ownValue
  }

  private propertiesAgainst(enemy: Fighter) {
    if (enemy instanceof Hero && enemy.isPlayerControlled)
      return this.borrowedStrength?.propertiesAgainst(enemy.role)
  }

  override tick(now: number) {
    super.tick(now)
    const { zone } = this
    if (!zone || this.isDazed) return
    if (this.isDead) {
      if (now >= this.diedAt + REVIVAL_DELAY_MS) revive(this, zone.respawnPointOf(this))
      return
    }
    if (this.isWalking) this.walk(zone, now)
    const isAtHome = zone.map.mapId === this.homeMapId
    if (this.isHunter || !isAtHome) this.hunt(zone, isAtHome)
    const mayStroll = isAtHome && !this.target && now >= this.restsUntil
    if (mayStroll && this.canStartWalking) this.stroll(zone)
  }

  private get canStartWalking() {
    return !this.isWalking && this.role.world.clock.now >= this.attackPoseEndsAt
  }

  protected override die(by: Fighter) {
    super.die(by)
    this.diedAt = this.role.world.clock.now
    this.target = undefined
  }

  /** The bot rests when it has arrived. */
  private walk(zone: Zone, now: number) {
    this.walkAlongPath(TICK_MS / 1000)
    if (this.isWalking) return
    this.restsUntil = now + MIN_REST_MS + zone.world.random() * (MAX_REST_MS - MIN_REST_MS)
    this.setRiding(false)
  }

  private hunt(zone: Zone, isAtHome: boolean) {
    if (this.target && !this.canStillAttack(this.target, zone)) this.target = undefined
    if (!this.target && !this.isWalking) this.target = this.findTarget(zone, isAtHome)
    const skill = this.target && this.chooseSkill(zone, isAtHome)
    if (this.target && skill) this.fight(this.target, skill, zone)
  }

  /** On its home map a bot uses only the plain attack, or it would kill a whole group of monsters at once. */
  private chooseSkill(zone: Zone, isAtHome: boolean) {
    const skills = isAtHome ? zone.skillsOf(this).slice(0, 1) : zone.skillsOf(this)
    return skills.findLast(skill => canUseSkill(this, skill))
  }

  /** Attacks a target in reach, but first walks to a better place if there is one. */
  private fight(target: Fighter, skill: SkillTemplateInfo, zone: Zone) {
    const { now } = zone.world.clock
    const isInReach = distance(target.pos, this.pos) <= skill.distance
    if (!isInReach) this.stepsAsideUntil = now + MAX_STEP_ASIDE_MS
    const staysHere = isInReach && (now >= this.stepsAsideUntil || this.isGoodToFight(zone, target, this.pos))
    const betterPlace = staysHere ? undefined : this.findFightingPlace(zone, target, skill.distance)
    if (isInReach && !betterPlace) {
      if (!tryAttack(this, zone, skill, target, target.pos)) return
      this.attackPoseEndsAt = now + ATTACK_POSE_MS
      this.stepsAsideUntil = this.attackPoseEndsAt + MAX_STEP_ASIDE_MS
    } else if (this.canStartWalking) {
      this.goTo(zone, betterPlace ?? target.pos)
    }
  }

  /** False if the target has died, has left the map, or has reconnected and has a new `Hero`. */
  private canStillAttack(target: Fighter, zone: Zone) {
    return zone.findFighter(target.kind, target.id) === target && zone.isFoe(this, target)
  }

  private findTarget(zone: Zone, isAtHome: boolean) {
    return findNearest(
      zone.listFoes(this),
      this.pos,
      foe => !isAtHome || (distance(foe.pos, this.pos) < HUNTING_RADIUS && !isLeftToPlayers(zone, foe)),
    )
  }

  /** The nearest good place from which the target is in reach. */
  private findFightingPlace(zone: Zone, target: Fighter, reach: number) {
    const { pos } = target
    const ownAngle = Math.atan2(this.pos.y - pos.y, this.pos.x - pos.x)
    const places = ATTACK_ANGLES.map(angle => pointAround(pos, ownAngle + angle, reach - REACH_MARGIN))
    return places.find(place => this.isGoodToFight(zone, target, place))
  }

  /** Whether the bot would hide neither its target nor a player at this place, and has room there. */
  private isGoodToFight(zone: Zone, target: Fighter, place: Readonly<Point>) {
    const players = [...zone.heroes].filter(hero => hero.isPlayerControlled)
    return this.isFree(zone, place) && ![target, ...players].some(fighter => hides(place, fighter))
  }

  private listFreeRestingPlaces(zone: Zone) {
    return this.restingPlaces.filter(place => this.isFree(zone, place))
  }

  /** False inside houses, and near a place where another character stands or is going to. */
  private isFree({ ground, heroes }: Zone, place: Readonly<Point>) {
    const isNear = ({ path, pos }: Hero) => distance(path.at(-1) ?? pos, place) < MIN_DISTANCE
    return ground.isOpen(place) && ![...heroes].some(hero => hero !== this && isNear(hero))
  }

  private stroll(zone: Zone) {
    const otherPlaces = this.listFreeRestingPlaces(zone).filter(
      place => distance(place, this.pos) >= MIN_DISTANCE,
    )
    const place = otherPlaces[Math.floor(zone.world.random() * otherPlaces.length)]
    if (!place) return
    const isFar = distance(place, this.pos) > MIN_RIDE_DISTANCE
    if (isFar && this.canRide) this.setRiding(true)
    this.goTo(zone, place)
  }

  private goTo(zone: Zone, place: Readonly<Point>) {
    broadcastPath(this, zone.ground.findPath(this.pos, place))
  }
}

/** Whether a figure at this place would hide the fighter. */
function hides(place: Readonly<Point>, { pos }: Fighter) {
  const isInFront = place.y >= pos.y && place.y < pos.y + FIGURE_HEIGHT
  return isInFront && Math.abs(place.x - pos.x) < FIGURE_WIDTH
}

/** Bots leave monsters near a player to him, and never empty an area: players with a task there must find some. */
function isLeftToPlayers(zone: Zone, foe: Fighter) {
  const isNear = ({ pos }: Fighter) => distance(pos, foe.pos) < HUNTING_RADIUS
  const monstersNearby = [...zone.monsters.values()].filter(monster => !monster.isDead && isNear(monster))
  const isPlayerNearby = [...zone.heroes].some(hero => hero.isPlayerControlled && isNear(hero))
  return isPlayerNearby || monstersNearby.length <= MIN_MONSTERS_LEFT
}
