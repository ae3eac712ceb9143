import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { PropertyType } from '../../../src/data/PropertyType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import { FigurePlayerRecord } from '../../../src/features/player/PlayerRecords'
import type { ByteArray } from '../../../src/net/ByteArray'
import { filled } from '../../../src/net/wire'
import { PlayerStyleRecord, ScenePlayerRecord } from '../../../src/scene/messages/sceneRecords'
import { buffStates } from '../../content/ids'
import { bondIconsOf } from '../bonds'
import type { ActivePlayer } from '../Player'
import { withPrivilege } from '../privileges'
import type { Role } from '../Role'
import { TRAITS } from '../strength'
import { type Cooldown, MAX_LATENCY_MS } from './Cooldowns'
import { Fighter } from './Fighter'
import { moveToZone } from './moveToZone'
import type { Plant } from './Plant'
import { distance } from './space'
import { FRAMES_PER_SECOND, speedByte } from './ticks'
import { stopWalking } from './walking'
import type { Zone } from './Zone'

const { soType_player, style_isHorse, style_Horse } = CommonStaticType

// In pixels per frame.
const WALKING_SPEED = 3.5
const RIDING_SPEED = 5.7
/** A player who is dazed or killed may go on walking and attacking for this long, until his client hears of it. */
const REACTION_DELAY_MS = 1000
/** After a daze, a hero cannot be dazed for this long. Otherwise several enemies could daze him one after the other. */
const DAZE_PAUSE_MS = 4000

/**
 * A walking client reports its position every 40 pixels, but does not report when the player stops early. A player
 * without a report for this long has stopped.
 */
const MAX_STEP_INTERVAL_MS = 3000

const HEALING_INTERVAL_MS = 1000
/** The share of his maximum HP that a hero regains at each interval outside combat. */
const HEALING_HP_SHARE = 0.05

/** A role's character on a map, controlled by a player or by the server (a bot). */
export class Hero extends Fighter {
  readonly kind = soType_player
  override zone: Zone | null = null
  /** The map that the hero is on, or that his client is still loading. `zone` is set only after the loading. */
  assignedZone: Zone | null = null
  /** The plant that the hero is gathering. */
  gathering: Plant | null = null
  /** The greatest distance that the next reported step may cover, in pixels. */
  private walkAllowance = 0
  private lastStepReportAt = 0
  private nextHealingAt = 0
  private nextDazeAt = 0
  private lastSentLooks = ''
  /** The path and position at the last tick, and since when neither has changed, in milliseconds. */
  private lastMovement = { path: this.path, pos: this.pos, since: 0 }
  private speedFactor = 1

  constructor(
    readonly role: Role,
    readonly player?: ActivePlayer,
  ) {
    super()
  }

  get id() {
    return this.role.id
  }

  get level() {
    return this.role.self.level
  }

  get attack() {
    return this.properties.attack
  }

  get defence() {
    return this.properties.defense
  }

  get maxHp() {
    return this.properties.maxHP
  }

  get hp() {
    return this.properties.currentHp
  }

  set hp(value) {
    this.properties.currentHp = value
  }

  override get isPlayerControlled() {
    return this.player !== undefined
  }

  /** Unlike `isWalking`, this is false for a player who has reached the end of his path. */
  get isOnWay() {
    return this.pathIndex < this.path.length - 1
  }

  protected get properties() {
    return this.role.self.properties
  }

  /** The player logged out or lost the connection. */
  get isDisconnected() {
    return this.player !== undefined && !this.role.world.players.has(this.player)
  }

  override traitOf(trait: number) {
    return this.properties.propertys[TRAITS.indexOf(trait)] ?? 0
  }

  get speed() {
    const usualSpeed = this.isRiding ? RIDING_SPEED : WALKING_SPEED
    return usualSpeed * (1 + this.traitRateOf(PropertyType.MOVE_ADD)) * this.speedFactor
  }

  /** Makes the hero faster or slower for as long as he is in a copy. */
  setSpeedFactor(factor: number) {
    if (this.speedFactor === factor) return
    this.speedFactor = factor
    this.broadcastRiding()
  }

  get isRiding() {
    return this.role.self.styles[style_isHorse] === true
  }

  get canRide() {
    return !this.isFighting && !this.isDead && Number(this.role.self.styles[style_Horse] ?? 0) > 0
  }

  get canMove() {
    return !this.isDead && !this.isDazed
  }

  override addBuff(buffId: number, seconds: number, now: number, by: Fighter) {
    if (buffId === buffStates.dazed && !this.isDead) {
      if (now < this.nextDazeAt) return
      this.nextDazeAt = now + seconds * 1000 + DAZE_PAUSE_MS
    }
    super.addBuff(buffId, seconds, now, by)
  }

  /** A dazed player may still attack for a moment, until his client hears that he is dazed. */
  get canAttack() {
    if (this.isDead) return false
    if (!this.isDazed) return true
    return this.isPlayerControlled && this.role.world.clock.now < this.dazedSince + REACTION_DELAY_MS
  }

  /** Experience for a kill, with the bonuses of the role and its VIP level. */
  withExperienceBonus(experience: number) {
    return withPrivilege(this.role, 'experience', experience * this.traitRateOf(PropertyType.EXP_PER))
  }

  get record() {
    return filled(ScenePlayerRecord, {
      userId: this.id,
      warState: this.assignedZone?.sideOf(this) ?? 0,
      maxHp: this.maxHp,
      hp: this.hp,
      figure: filled(FigurePlayerRecord, this.role.self),
      speed: speedByte(this.speed),
      x: Math.round(this.pos.x),
      y: Math.round(this.pos.y),
      ...bondIconsOf(this.role),
      titleId: this.role.titleId,
      serverState: this.stateFlags,
      buffStates: this.buffIds,
      pathIndex: this.pathIndex,
      path: [...this.path],
    })
  }

  override tick(now: number) {
    super.tick(now)
    if (this.player) this.endAbandonedWalk(now)
    const canHeal = !this.isFighting && !this.isDead && this.hp < this.maxHp
    if (canHeal && now >= this.nextHealingAt) this.healSlowly(now)
  }

  private endAbandonedWalk(now: number) {
    const { path, pos, lastMovement } = this
    if (path !== lastMovement.path || pos !== lastMovement.pos) this.lastMovement = { path, pos, since: now }
    else if (this.mayBeShownElsewhere && now >= lastMovement.since + MAX_STEP_INTERVAL_MS) stopWalking(this)
  }

  private healSlowly(now: number) {
    this.nextHealingAt = now + HEALING_INTERVAL_MS
    const healingBonus = this.traitRateOf(PropertyType.HP_HUIFU)
    this.heal(Math.ceil(this.maxHp * HEALING_HP_SHARE * (1 + healingBonus)))
  }

  /** With `showsNumber` the gain is also shown as a number, as after drinking a potion. */
  heal(amount: number, { showsNumber = false } = {}) {
    this.hp = Math.min(this.maxHp, this.hp + amount)
    this.broadcastHp({ showsNumber })
  }

  /** Returns the hero from a copy to the map and position that he had before. */
  comeHome() {
    const { mapId, pos, world } = this.role
    const outside = world.zones.get(mapId)
    moveToZone(this, outside, pos ?? outside.findPlaceFor(this))
  }

  /** Sends a message to every player who sees this hero, except his own: his client knows the news already. */
  broadcastToOthers(code: number, fill: (out: ByteArray) => void) {
    this.zone?.broadcast([this], code, fill, this)
  }

  /** Whether this hero does not attack the enemy, so that players can. Only bots do this. */
  leavesToPlayers(_foe: Fighter) {
    return false
  }

  /** Whether all actions with these cooldowns can be used again. */
  areCooldownsOver(cooldowns: readonly Cooldown[]) {
    const { role } = this
    return role.cooldowns.areOver(cooldowns, role.world.clock.now)
  }

  /** Starts the cooldowns of an action. A player's action may have been delayed by the network, a bot's was not. */
  startCooldowns(cooldowns: readonly Cooldown[]) {
    const { role } = this
    role.cooldowns.start(cooldowns, role.world.clock.now, this.player ? MAX_LATENCY_MS : 0)
  }

  /** Moves the hero without walking. */
  teleport(pos: Readonly<Point>) {
    this.path = []
    this.moveTo(pos)
    this.mayBeShownElsewhere = false
  }

  /**
   * Accepts the position that the client reports, unless the hero cannot have walked that far. A dazed or dead
   * player may walk on until his client hears of it.
   */
  tryStepTo(pos: Readonly<Point>, now: number) {
    this.updateWalkAllowance(now)
    const step = distance(this.pos, pos)
    if (step > this.walkAllowance) return false
    this.walkAllowance -= step
    this.moveTo(pos)
    return true
  }

  /**
   * How far the hero may walk until the next report grows with the time since the last one, up to a limit: reports may
   * be late, and then arrive all at once.
   */
  private updateWalkAllowance(now: number) {
    const pixelsPerSecond = this.speed * FRAMES_PER_SECOND
    if (this.canMove) this.walkAllowance += ((now - this.lastStepReportAt) / 1000) * pixelsPerSecond
    const maxDelay = this.canMove ? MAX_LATENCY_MS : REACTION_DELAY_MS
    this.walkAllowance = Math.min(this.walkAllowance, (pixelsPerSecond * maxDelay) / 1000)
    this.lastStepReportAt = now
  }

  setRiding(isRiding: boolean) {
    if (this.isRiding === isRiding) return
    this.role.self.styles[style_isHorse] = isRiding
    this.broadcastRiding()
  }

  broadcastRiding() {
    this.broadcast(ProtocolCodes.HORSE_UP, out => {
      out.writeNumber(this.id)
      out.writeBoolean(this.isRiding)
      out.writeByte(speedByte(this.speed))
    })
  }

  /** Broadcasts outfit and speed if they have changed. */
  broadcastLooks() {
    const { styles } = this.role.self
    const speed = speedByte(this.speed)
    const looks = JSON.stringify([styles, speed])
    if (looks === this.lastSentLooks) return
    this.lastSentLooks = looks
    const record = filled(PlayerStyleRecord, {
      userId: this.id,
      warState: this.assignedZone?.sideOf(this) ?? 0,
      styles,
      speed,
    })
    this.broadcast(ProtocolCodes.PLAYER_STYLE_UPDATE, out => record.writeTo(out))
  }

  protected override moveTo(pos: Readonly<Point>) {
    const before = this.pos
    super.moveTo(pos)
    this.zone?.heroMoved(this, before)
  }
}
