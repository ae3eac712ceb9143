import { AnimaTypeTable } from '../../../src/data/AnimaTypeTable'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { MonsterTemplateInfo } from '../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { MonsterMoveRecord, MonsterRecord } from '../../../src/scene/messages/sceneRecords'
import { strikes } from '../../content/ids'
import { findSkillRow } from '../rows'
import { DamageLog } from './DamageLog'
import { resolveAttack } from './damage'
import { Fighter } from './Fighter'
import { Hero } from './Hero'
import { balancedAttackOn, type MonsterStats, statsOfRow } from './monsterStats'
import { distance, findNearest, isInSight, pointAround } from './space'
import { FRAMES_PER_SECOND, speedByte, TICK_MS } from './ticks'
import type { Zone } from './Zone'

// Speeds are in pixels per frame, distances in pixels.
const STROLL_SPEED = 1
const CHASE_SPEED = 2.6
/** How far a monster strolls from its home. */
const MAX_STROLL_DISTANCE = 110
const MIN_STROLL_INTERVAL_MS = 3000
const MAX_STROLL_INTERVAL_MS = 12_000
/** How far from its home a monster chases an enemy. */
const MAX_CHASE_DISTANCE = 750
/** On shared maps monsters below this level attack only when they are attacked. */
const MIN_AGGRESSIVE_LEVEL = 10
export const AGGRO_RANGE = 230
/** A chasing monster stops at this share of its attack range. */
const APPROACH_SHARE = 0.7
/** Three monsters that come from the same direction stop this far apart around their enemy, in radians. */
const APPROACH_ANGLE = 0.6
/** A monster changes its path when the enemy has moved this far from the path's end. */
const CHASE_TOLERANCE = 60

const BOSS_ATTACK_FACTOR = 2.2
/**
 * The length of the client's attack animation, in milliseconds. A monster that moved earlier would slide in its attack
 * pose.
 */
const ATTACK_POSE_MS = (AnimaTypeTable.monsterAttack.unreplaceTime * 1000) / FRAMES_PER_SECOND

/** How long a monster waits for a fallen player before it heals, in milliseconds: as long as a free revival takes. */
const HEALING_DELAY_MS = 10_000

/** Strolls around its home, attacks players who come near or attack it, and respawns after its death. */
export class Monster extends Fighter {
  readonly kind = CommonStaticType.soType_monster
  readonly id: number
  readonly level: number
  maxHp: number
  hp: number
  readonly attack: number
  readonly defence = 0
  /** Time of the last respawn, in milliseconds. */
  respawnedAt = 0
  /** Until this time the monster attacks only players who attack it or walk close by. */
  peacefulUntil = 0
  /** Whether the monster regains its full HP when it has no enemy. */
  protected readonly healsOutOfCombat: boolean = true
  private readonly attackFactor: number
  private enemy: Fighter | null = null
  private readonly damageLog: DamageLog
  private readonly skill: NonNullable<ReturnType<typeof findSkillRow>>
  private nextAttackAt = 0
  private attackPoseEndsAt = 0
  private nextStrollAt = 0
  private noHealingUntil = 0
  /** The direction of its last step or attack, 1 or -1 on each axis. Null until it has moved since it appeared. */
  private direction: Readonly<Point> | null = null

  /** Without other stats the monster has those of its row. */
  constructor(
    readonly zone: Zone,
    readonly row: MonsterTemplateInfo,
    readonly home: Readonly<Point>,
    { level, hp, attack, attackFactor }: MonsterStats = statsOfRow(row),
  ) {
    super()
    this.id = zone.world.zones.nextId()
    this.damageLog = new DamageLog(zone.world)
    this.level = level
    this.maxHp = this.hp = hp
    const bossFactor = row.isBoss ? BOSS_ATTACK_FACTOR : 1
    this.attack = attack * bossFactor
    this.attackFactor = attackFactor * bossFactor
    this.skill = findSkillRow(row.isBoss ? strikes.bossSmash : strikes.claw)!
    this.pos = { ...home }
  }

  get speed() {
    return this.enemy ? CHASE_SPEED : STROLL_SPEED
  }

  /** A weak player in a strong team takes only the damage that he would take alone. */
  override attackAgainst(enemy: Fighter) {
    return enemy.isPlayerControlled
      ? Math.min(this.attack, this.attackFactor * balancedAttackOn(enemy))
      : this.attack
  }

  get record() {
    const { from, path } = this.describeWay()
    return filled(MonsterRecord, {
      id: this.id,
      templateId: this.row.id,
      ...from,
      path,
      maxHp: this.maxHp,
      hp: this.hp,
      speed: speedByte(this.speed),
      serverState: this.stateFlags,
      buffStates: this.buffIds,
    })
  }

  /**
   * The monster's position and the rest of its path. A client on a slow connection may still show the monster elsewhere,
   * but ignores a path without length. So the way of a monster that has arrived begins one pixel before its place.
   */
  private describeWay() {
    const path = this.path.slice(this.pathIndex + 1)
    const place = toPixel(this.pos)
    const end = toPixel(path.at(-1) ?? place)
    const hasArrived = end.x === place.x && end.y === place.y
    if (!hasArrived || !this.direction) return { from: place, path }
    const { x, y } = this.direction
    return { from: { x: place.x - x, y: place.y - y }, path: [place] }
  }

  /** The fighter that dealt the most damage. */
  get topAttacker() {
    return this.damageLog.listRanking()[0]?.attacker
  }

  /** The damage of each hero, highest first. */
  get damageRanking() {
    return this.damageLog
      .listRanking()
      .flatMap(({ attacker, damage }) =>
        attacker instanceof Hero && damage > 0 ? [{ hero: attacker, damage }] : [],
      )
  }

  /** All heroes who have attacked the monster. */
  get attackers() {
    return this.damageLog.list().flatMap(({ attacker }) => (attacker instanceof Hero ? attacker : []))
  }

  override tick(now: number) {
    super.tick(now)
    if (this.isDead || this.isDazed || now < this.attackPoseEndsAt) return
    this.walkAlongPath(TICK_MS / 1000)
    this.updateEnemy(now)
    if (this.enemy) this.fight(this.enemy, now)
    else if (!this.isWalking) this.idle(now)
  }

  override hurt(damage: number, by: Fighter) {
    this.turnAgainst(by)
    this.damageLog.add(by, Math.min(damage, this.hp))
    return super.hurt(damage, by)
  }

  /**
   * The monster attacks this fighter if it has no enemy yet. A dead one, whose bleeding still deals damage, is ignored.
   */
  turnAgainst(attacker: Fighter) {
    if (this.enemy || attacker.isDead) return
    this.enemy = attacker
    // The monster becomes faster now, but clients know its old speed: its old path ends here.
    if (this.isWalking) this.stopFacing(attacker.pos)
  }

  /** Delays healing so that a fallen player can revive and continue the fight. */
  delayHealingFor(fallen: Fighter) {
    if (fallen.isPlayerControlled && this.damageLog.has(fallen))
      this.noHealingUntil = this.zone.world.clock.now + HEALING_DELAY_MS
  }

  respawn() {
    this.hp = this.maxHp
    this.respawnedAt = this.zone.world.clock.now
    this.pos = { ...this.home }
    this.direction = null
    this.damageLog.clear()
    this.zone.showMonster(this)
  }

  /**
   * Lets this monster replace another one: it takes over the other's share of lost HP and the damage dealt by players.
   */
  copyWoundsFrom(former: Monster) {
    const scale = (hp: number) => Math.ceil((hp / former.maxHp) * this.maxHp)
    this.hp = scale(former.hp)
    this.damageLog.copyPlayerDamageFrom(former.damageLog, scale)
  }

  protected override moveTo(pos: Readonly<Point>) {
    const before = this.pos
    this.direction = directionTo(before, pos)
    super.moveTo(pos)
    this.zone.monsterMoved(this, before)
  }

  protected override die(by: Fighter) {
    super.die(by)
    this.enemy = null
    const { world } = this.zone
    for (const { player } of this.attackers) if (player) world.actionDone.emit(player, 'kill', this.row.id, 1)
    this.zone.scheduleCorpseRemoval(this)
  }

  /** In copies every monster attacks on sight. */
  private get isAggressive() {
    return this.zone.copyId > 0 || this.row.level >= MIN_AGGRESSIVE_LEVEL
  }

  /** A monster looks for enemies only while it stands still. */
  private updateEnemy(now: number) {
    if (this.enemy) {
      if (this.enemy.isDead) this.delayHealingFor(this.enemy)
      if (!this.canChase(this.enemy)) this.giveUpChase()
    } else if (!this.isWalking && this.isAggressive) {
      this.enemy = this.findEnemy(now)
    }
  }

  private findEnemy(now: number) {
    const isPeaceful = now < this.peacefulUntil
    const isTarget = (hero: Hero) =>
      (!isPeaceful || hero.isOnWay) && distance(hero.pos, this.pos) < AGGRO_RANGE && this.canChase(hero)
    return findNearest(this.zone.heroes, this.pos, isTarget) ?? null
  }

  private canChase(enemy: Fighter) {
    if (enemy.zone !== this.zone || enemy.isDead || this.zone.map.isInSafeArea(enemy.pos)) return false
    return distance(enemy.pos, this.home) < MAX_CHASE_DISTANCE && isInSight(enemy.pos, this.pos)
  }

  private giveUpChase() {
    this.enemy = null
    this.walkTo(this.home)
  }

  private fight(enemy: Fighter, now: number) {
    if (distance(this.pos, enemy.pos) > this.skill.distance) return this.chase(enemy)
    // Players cannot hit a monster that stands on blocked ground: it has to come out first.
    const { ground } = this.zone
    if (!ground.isOpen(this.pos)) {
      if (!this.isWalking) this.walkTo(ground.nearestOpen(this.pos))
      return
    }
    if (now >= this.nextAttackAt) this.attackEnemy(enemy, now)
  }

  private attackEnemy(enemy: Fighter, now: number) {
    this.nextAttackAt = now + this.skill.cd
    this.attackPoseEndsAt = now + ATTACK_POSE_MS
    this.stopFacing(enemy.pos)
    resolveAttack({
      attacker: this,
      skill: this.skill,
      level: 1,
      target: enemy,
      aim: enemy.pos,
      victims: [enemy],
    })
  }

  /** Monsters approach from different sides, so that they do not overlap. */
  private chase({ pos }: Fighter) {
    const goal = this.path.at(-1)
    const stopDistance = this.skill.distance * APPROACH_SHARE
    if (goal && distance(goal, pos) < stopDistance + CHASE_TOLERANCE) return
    const directAngle = Math.atan2(this.pos.y - pos.y, this.pos.x - pos.x)
    const side = (this.id % 3) - 1
    this.walkTo(pointAround(pos, directAngle + side * APPROACH_ANGLE, stopDistance))
  }

  /** A monster does not stroll while its healing is delayed, so that it can heal as soon as the delay is over. */
  private idle(now: number) {
    if (now < this.noHealingUntil) return
    if (this.healsOutOfCombat && this.hp < this.maxHp) this.healFully()
    if (now >= this.nextStrollAt) this.stroll(now)
  }

  private healFully() {
    this.hp = this.maxHp
    this.damageLog.clear()
    this.broadcastHp()
  }

  private stroll(now: number) {
    const { random } = this.zone.world
    // A new monster waits before its first stroll, so that the monsters of a map do not all start at once.
    const hasWaited = this.nextStrollAt > 0
    if (hasWaited) {
      const angle = random() * 2 * Math.PI
      this.walkTo(pointAround(this.home, angle, random() * MAX_STROLL_DISTANCE))
    }
    this.nextStrollAt =
      now + MIN_STROLL_INTERVAL_MS + random() * (MAX_STROLL_INTERVAL_MS - MIN_STROLL_INTERVAL_MS)
  }

  /** Ends the path here, facing that point. Clients that still show the monster elsewhere walk it to where it stands. */
  private stopFacing(point: Readonly<Point>) {
    if (!this.mayBeShownElsewhere && !this.isWalking) return
    this.mayBeShownElsewhere = false
    this.path = []
    this.direction = directionTo(toPixel(this.pos), point)
    this.broadcastPath()
  }

  private walkTo(pos: Readonly<Point>) {
    const path = this.zone.ground.findPath(this.pos, pos)
    if (path.length === 0) return this.stopFacing(pos)
    this.path = path
    this.pathIndex = 0
    this.broadcastPath()
  }

  private broadcastPath() {
    const move = filled(MonsterMoveRecord, { ...this.describeWay(), speed: speedByte(this.speed) })
    this.broadcast(ProtocolCodes.MAP_MONSTER_MOVE, out => {
      out.writeInt(this.id)
      move.writeTo(out)
    })
  }
}

/** Rounds a position as messages do with the corners of a path. */
const toPixel = ({ x, y }: Readonly<Point>): Point => ({ x: Math.floor(x), y: Math.floor(y) })

const directionTo = (from: Readonly<Point>, to: Readonly<Point>): Point => ({
  x: to.x < from.x ? -1 : 1,
  y: to.y < from.y ? -1 : 1,
})
