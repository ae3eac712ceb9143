import { AnimaTypeTable } from '../../../src/data/AnimaTypeTable'
import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { MonsterTemplateInfo } from '../../../src/data/templates/MonsterTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { filled } from '../../../src/net/wire'
import { MonsterMoveRecord, MonsterRecord } from '../../../src/scene/messages/sceneRecords'
import { strikes } from '../../content/ids'
import type { Role } from '../Role'
import { findSkillRow } from '../rows'
import { resolveAttack } from './damage'
import { Fighter } from './Fighter'
import { Hero } from './Hero'
import { balancedAttackOn, type MonsterStats, statsOfRow } from './monsterStats'
import { distance, isInSight } from './space'
import { speedByte, TICK_MS } from './ticks'
import type { Zone } from './Zone'

const STROLL_SPEED = 1
const CHASE_SPEED = 2.6
/** How far a monster strolls from its home, and how far from home it chases an enemy, in pixels. */
const STROLL_DISTANCE = 110
const MAX_CHASE_DISTANCE = 750
/** On shared maps monsters below this level attack only when they are attacked. */
const MIN_AGGRESSIVE_LEVEL = 10
const AGGRO_RANGE = 230
/** A monster changes its path when the enemy has moved this far from the path's end, in pixels. */
const CHASE_TOLERANCE = 60

const BOSS_ATTACK_FACTOR = 2.2
/**
 * The length of the client's attack animation, in milliseconds. A monster that moved earlier would slide in its attack
 * pose.
 */
const ATTACK_POSE_MS = (AnimaTypeTable.monsterAttack.unreplaceTime * 1000) / 60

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
  /** Until this time it attacks only players who walk past or attack it. */
  peacefulUntil = 0
  /** Whether it regains its full HP when it has no enemy. */
  protected readonly healsOutOfCombat: boolean = true
  private readonly attackFactor: number
  private enemy: Fighter | null = null
  /** The damage that each attacker has dealt. Keyed by role, since a player who reconnects gets a new `Hero`. */
  private readonly damageByAttacker = new Map<Role | Fighter, { by: Fighter; damage: number }>()
  private readonly skill: NonNullable<ReturnType<typeof findSkillRow>>
  private nextAttackAt = 0
  private nextStrollAt = 0
  private noHealingUntil = 0

  /** Whether it has moved since its position was last broadcast. */
  private hasMoved = false

  /** Uses the stats of its row, unless it is given stats that were scaled to the players. */
  constructor(
    readonly zone: Zone,
    readonly row: MonsterTemplateInfo,
    readonly home: Readonly<Point>,
    { level, hp, attack, attackFactor }: MonsterStats = statsOfRow(row),
  ) {
    super()
    this.id = zone.world.zones.nextId()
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
    return filled(MonsterRecord, {
      id: this.id,
      templateId: this.row.id,
      x: Math.round(this.pos.x),
      y: Math.round(this.pos.y),
      maxHp: this.maxHp,
      hp: this.hp,
      speed: speedByte(this.speed),
      serverState: this.stateWord,
      path: this.path.slice(this.pathIndex + 1),
      buffStates: this.buffIds,
    })
  }

  /** Whoever dealt the most damage. */
  get topAttacker() {
    return this.listDamage().sort((one, other) => other.damage - one.damage)[0]?.by
  }

  /** The damage of each hero, highest first. */
  get damageRanking() {
    return this.listDamage()
      .flatMap(({ by, damage }) => (by instanceof Hero && damage > 0 ? [{ hero: by, damage }] : []))
      .sort((one, other) => other.damage - one.damage)
  }

  /** All heroes who have damaged it. */
  get attackers() {
    return this.listDamage().flatMap(({ by }) => (by instanceof Hero ? by : []))
  }

  override tick(now: number) {
    super.tick(now)
    const isAttacking = now < this.nextAttackAt - this.skill.cd + ATTACK_POSE_MS
    if (this.isDead || this.isDazed || isAttacking) return
    this.walkAlongPath(TICK_MS / 1000)
    this.chooseTarget(now)
    if (this.enemy) this.fight(this.enemy, now)
    else if (!this.isWalking) this.idle(now)
  }

  /**
   * The monster turns against its attacker if it has no enemy yet. A dead attacker, whose bleeding still deals damage,
   * is ignored.
   */
  override hurt(damage: number, by: Fighter) {
    if (!this.enemy && !by.isDead) {
      this.enemy = by
      // The monster becomes faster now, but clients know its old speed: its old path ends here.
      if (this.isWalking) this.stopFacing(by)
    }
    const attacker = by instanceof Hero ? by.role : by
    const before = this.damageByAttacker.get(attacker)?.damage ?? 0
    this.damageByAttacker.set(attacker, { by, damage: before + Math.min(damage, this.hp) })
    return super.hurt(damage, by)
  }

  /** Delays healing so that a fallen player can revive and continue the fight. */
  delayHealingFor(fallen: Fighter) {
    if (fallen instanceof Hero && fallen.player && this.damageByAttacker.has(fallen.role))
      this.noHealingUntil = this.zone.world.clock.now + HEALING_DELAY_MS
  }

  respawn() {
    this.hp = this.maxHp
    this.respawnedAt = this.zone.world.clock.now
    this.pos = { ...this.home }
    this.damageByAttacker.clear()
    this.zone.showMonster(this)
  }

  /** Replaces another monster: takes over its share of lost HP and the damage dealt by players. */
  copyWoundsFrom(former: Monster) {
    const shareOf = (hp: number) => Math.ceil((hp / former.maxHp) * this.maxHp)
    this.hp = shareOf(former.hp)
    for (const [attacker, { by, damage }] of former.damageByAttacker)
      if (by.isPlayerControlled) this.damageByAttacker.set(attacker, { by, damage: shareOf(damage) })
  }

  protected override moveTo(pos: Readonly<Point>) {
    const before = this.pos
    super.moveTo(pos)
    this.hasMoved = true
    this.zone.monsterMoved(this, before)
  }

  protected override die(by: Fighter) {
    super.die(by)
    this.enemy = null
    const { world } = this.zone
    for (const { player } of this.attackers) if (player) world.deedDone.emit(player, 'kill', this.row.id, 1)
    this.zone.scheduleCorpseRemoval(this)
  }

  /** With the present `Hero` of each role: the one that attacked may have lost its connection. */
  private listDamage() {
    const { world } = this.zone
    return [...this.damageByAttacker.values()].map(({ by, damage }) => ({
      by: (by instanceof Hero && world.findHero(by.id)) || by,
      damage,
    }))
  }

  /** In copies every monster attacks on sight. */
  private get isAggressive() {
    return this.zone.copyId > 0 || this.row.level >= MIN_AGGRESSIVE_LEVEL
  }

  /** A monster looks for enemies only while it stands still. */
  private chooseTarget(now: number) {
    if (this.enemy) {
      if (this.enemy.isDead) this.delayHealingFor(this.enemy)
      if (!this.canFollow(this.enemy)) this.giveUpChase()
    } else if (!this.isWalking && this.isAggressive) {
      this.enemy =
        this.zone.findNearest(
          this.zone.heroes,
          this.pos,
          hero =>
            (now >= this.peacefulUntil || isPassingBy(hero)) &&
            distance(hero.pos, this.pos) < AGGRO_RANGE &&
            this.canFollow(hero),
        ) ?? null
    }
  }

  private canFollow(hero: Fighter) {
    if (hero.zone !== this.zone || hero.isDead || this.zone.map.isInSafeArea(hero.pos)) return false
    return distance(hero.pos, this.home) < MAX_CHASE_DISTANCE && isInSight(hero.pos, this.pos)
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
    if (now < this.nextAttackAt) return
    this.nextAttackAt = now + this.skill.cd
    this.stopFacing(enemy)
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
    const reach = this.skill.distance * 0.7
    if (goal && distance(goal, pos) < reach + CHASE_TOLERANCE) return
    const side = Math.atan2(this.pos.y - pos.y, this.pos.x - pos.x) + ((this.id % 3) - 1) * 0.6
    this.walkTo({ x: pos.x + Math.cos(side) * reach, y: pos.y + Math.sin(side) * reach })
  }

  private idle(now: number) {
    if (this.healsOutOfCombat && this.hp < this.maxHp && now >= this.noHealingUntil) {
      this.hp = this.maxHp
      this.damageByAttacker.clear()
      this.broadcastHp()
    }
    // While healing is delayed it does not stroll, so that it can heal as soon as the delay is over.
    if (now < Math.max(this.nextStrollAt, this.noHealingUntil)) return
    const { random } = this.zone.world
    // The first stroll is delayed too, so that the monsters do not all start at once.
    if (this.nextStrollAt > 0) {
      const [angle, length] = [random() * 2 * Math.PI, random() * STROLL_DISTANCE]
      this.walkTo({ x: this.home.x + Math.cos(angle) * length, y: this.home.y + Math.sin(angle) * length })
    }
    this.nextStrollAt = now + 3000 + random() * 9000
  }

  /**
   * Ends the path here, facing the enemy. Clients that still show the monster elsewhere walk it to this point. The last
   * pixel of the path leads towards the enemy, since clients ignore a path without length.
   */
  private stopFacing({ pos }: Fighter) {
    if (!this.hasMoved && !this.isWalking) return
    this.hasMoved = false
    this.path = []
    const [x, y] = [Math.floor(this.pos.x), Math.floor(this.pos.y)]
    this.broadcastPath({ x: x + (pos.x < x ? 1 : -1), y: y + (pos.y < y ? 1 : -1) }, [{ x, y }])
  }

  private walkTo(place: Readonly<Point>) {
    this.path = this.zone.ground.findPath(this.pos, place)
    this.pathIndex = 0
    this.broadcastPath({ x: Math.round(this.pos.x), y: Math.round(this.pos.y) }, this.path.slice(1))
  }

  private broadcastPath(from: Readonly<Point>, path: Readonly<Point>[]) {
    const move = filled(MonsterMoveRecord, { from, speed: speedByte(this.speed), path })
    this.broadcast(ProtocolCodes.MAP_MONSTER_MOVE, out => {
      out.writeInt(this.id)
      move.writeTo(out)
    })
  }
}

/** A hero keeps his path after he has reached its end. */
const isPassingBy = ({ path, pathIndex }: Hero) => pathIndex < path.length - 1
