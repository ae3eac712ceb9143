import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import type { ByteArray } from '../../../src/net/ByteArray'
import { filled } from '../../../src/net/wire'
import { BuffStateRecord } from '../../../src/scene/messages/sceneRecords'
import { buffStates } from '../../content/ids'
import { distance, pointTowards } from './space'
import { FRAMES_PER_SECOND } from './ticks'
import type { Zone } from './Zone'

// The state of a fighter as clients read it, one bit for each flag: see `StateInfo`. The lowest and the highest bit are
// always set.
const ALWAYS_SET_FLAGS = 0x80000001
const FIGHTING_FLAG = 0x2
const DEAD_FLAG = 0x4

/** A fighter leaves combat this long after the last hit that he gave or took. */
const COMBAT_TIMEOUT_MS = 4000
const BLEEDING_INTERVAL_MS = 1000
/** The share of his maximum HP that a bleeding fighter loses at each interval. */
const BLEEDING_HP_SHARE = 0.02
/**
 * Upper limit of one bleeding hit, as a share of the attack of whoever caused it. Without it, a percentage of a boss's
 * HP would outweigh every other hit.
 */
const MAX_BLEEDING_ATTACK_SHARE = 0.5

/** 100%, for traits that are stored in hundredths of a percent. */
const RATE_UNIT = 10_000

/** A player, bot or monster on a map: walks, attacks and takes damage. */
export abstract class Fighter {
  /** The kind of target in client messages: `CommonStaticType.soType_…` */
  abstract readonly kind: number
  abstract readonly id: number
  abstract readonly level: number
  abstract readonly attack: number
  abstract readonly defence: number
  abstract readonly maxHp: number
  abstract hp: number
  /** In pixels per frame. */
  abstract readonly speed: number
  /** Null while the client is loading a map. */
  abstract readonly zone: Zone | null

  pos: Point = { x: 0, y: 0 }
  /** The path being walked, and the index of the last point reached on it. */
  path: readonly Readonly<Point>[] = []
  pathIndex = 0
  /**
   * Whether clients may show the fighter elsewhere: he has moved since they were told where he stands, or his figure may
   * have stopped on the way there.
   */
  mayBeShownElsewhere = false

  /** When the fighter was dazed, in milliseconds. */
  protected dazedSince = 0
  private combatEndsAt = 0
  /** End time by buff id, in milliseconds. */
  private readonly buffEndTimes = new Map<number, number>()
  private nextBleedingAt = 0
  private bleedingCause: Fighter | null = null

  get isDead() {
    return this.hp <= 0
  }

  get isFighting() {
    return this.combatEndsAt > 0
  }

  /** True for players, false for bots and monsters. */
  get isPlayerControlled() {
    return false
  }

  get isWalking() {
    return this.path.length > 0
  }

  get isDazed() {
    return this.buffEndTimes.has(buffStates.dazed)
  }

  get isBleeding() {
    return this.buffEndTimes.has(buffStates.bleeding)
  }

  get isShielded() {
    return this.buffEndTimes.has(buffStates.shielded)
  }

  get stateFlags() {
    return (ALWAYS_SET_FLAGS | (this.isFighting ? FIGHTING_FLAG : 0) | (this.isDead ? DEAD_FLAG : 0)) >>> 0
  }

  get buffIds() {
    return [...this.buffEndTimes.keys()]
  }

  /** The attack value used against this enemy. */
  attackAgainst(_enemy: Fighter) {
    return this.attack
  }

  /**
   * The HP and defence that an enemy's damage is computed from. The damage then takes the same share of the real HP.
   */
  hpAndDefenceAgainst(_enemy: Fighter): Pick<Fighter, 'maxHp' | 'defence'> {
    return this
  }

  /** A secondary property such as hit, dodge or critical rate, by its `PropertyType`. It may depend on the enemy. */
  traitOf(_trait: number, _enemy?: Fighter) {
    return 0
  }

  /** The value of a trait that is a percentage: 1 is 100%. */
  traitRateOf(trait: number, enemy?: Fighter) {
    return this.traitOf(trait, enemy) / RATE_UNIT
  }

  /** Sends a message to every player who sees this fighter, including himself. */
  broadcast(code: number, fill: (out: ByteArray) => void) {
    this.zone?.broadcast([this], code, fill)
  }

  /** Called every `TICK_MS`. */
  tick(now: number) {
    if (this.isFighting && now >= this.combatEndsAt) {
      this.combatEndsAt = 0
      this.broadcastState()
    }
    if (this.isBleeding && !this.isDead && now >= this.nextBleedingAt) this.bleed(now)
    this.endExpiredBuffs(now)
  }

  enterCombat(now: number) {
    this.combatEndsAt = now + COMBAT_TIMEOUT_MS
  }

  /** Returns the remaining HP. */
  hurt(damage: number, by: Fighter) {
    this.hp = Math.max(0, this.hp - damage)
    if (this.isDead) {
      this.die(by)
      this.zone?.died.emit(this, by)
    }
    return this.hp
  }

  /** Dazes, shields or bleeds the fighter for some seconds. */
  addBuff(buffId: number, seconds: number, now: number, by: Fighter) {
    if (this.isDead) return
    const isNew = !this.buffEndTimes.has(buffId)
    if (buffId === buffStates.dazed) {
      if (isNew) this.dazedSince = now
      this.path = []
    }
    if (buffId === buffStates.bleeding) {
      if (isNew) this.nextBleedingAt = now + BLEEDING_INTERVAL_MS
      this.bleedingCause = by
    }
    this.buffEndTimes.set(buffId, now + seconds * 1000)
    this.broadcastBuffs()
  }

  /** Ends these buffs, whether or not their time is over. */
  removeBuffs(...buffIds: readonly number[]) {
    const ended = buffIds.filter(id => this.buffEndTimes.delete(id))
    if (ended.length > 0) this.broadcastBuffs()
  }

  /** With `showsNumber` clients show the change as a number over the fighter. */
  broadcastHp({ showsNumber = false } = {}) {
    this.broadcast(ProtocolCodes.TARGET_UPDATE_BLOOD, out => {
      out.writeByte(this.kind)
      out.writeNumber(this.id)
      out.writeBoolean(showsNumber)
      out.writeNumber(this.hp)
      out.writeNumber(this.maxHp)
    })
  }

  broadcastState() {
    this.broadcast(ProtocolCodes.SERVERSTATE_UPDATE, out => {
      out.writeNumber(this.id)
      out.writeByte(this.kind)
      out.writeInt(this.stateFlags)
    })
  }

  protected die(_by: Fighter) {
    this.path = []
    this.mayBeShownElsewhere = true
    this.combatEndsAt = 0
    if (this.buffEndTimes.size === 0) return
    this.buffEndTimes.clear()
    this.broadcastBuffs()
  }

  protected moveTo(pos: Readonly<Point>) {
    this.pos = { ...pos }
    this.mayBeShownElsewhere = true
  }

  /** Moves the fighter along his path, as far as he walks in this many seconds. */
  protected walkAlongPath(seconds: number) {
    let distanceLeft = this.speed * FRAMES_PER_SECOND * seconds
    while (distanceLeft > 0 && this.isWalking) {
      const nextCorner = this.path[this.pathIndex + 1]
      if (!nextCorner) {
        this.path = []
        return
      }
      const distanceToCorner = distance(this.pos, nextCorner)
      if (distanceToCorner > distanceLeft) {
        this.moveTo(pointTowards(this.pos, nextCorner, distanceLeft))
        return
      }
      this.moveTo(nextCorner)
      this.pathIndex++
      distanceLeft -= distanceToCorner
    }
  }

  private bleed(now: number) {
    this.nextBleedingAt = now + BLEEDING_INTERVAL_MS
    const attacker = this.bleedingCause ?? this
    const { maxHp: balancedMaxHp } = this.hpAndDefenceAgainst(attacker)
    const damage = Math.min(
      balancedMaxHp * BLEEDING_HP_SHARE,
      attacker.attackAgainst(this) * MAX_BLEEDING_ATTACK_SHARE,
    )
    this.hurt(Math.ceil((this.maxHp / balancedMaxHp) * damage), attacker)
    this.broadcastHp({ showsNumber: true })
    if (this.isDead) this.broadcastState()
  }

  private endExpiredBuffs(now: number) {
    this.removeBuffs(...this.buffIds.filter(id => now >= this.buffEndTimes.get(id)!))
  }

  private broadcastBuffs() {
    // Clients stop the figure of a dazed fighter wherever it is.
    if (this.isDazed) this.mayBeShownElsewhere = true
    const record = filled(BuffStateRecord, { type: this.kind, id: this.id, states: this.buffIds })
    this.broadcast(ProtocolCodes.BUFF_STATE_UPDATE, out => record.writeTo(out))
  }
}
