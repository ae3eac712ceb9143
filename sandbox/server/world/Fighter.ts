import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import type { ByteArray } from '../../../src/net/ByteArray'
import { filled } from '../../../src/net/wire'
import { BuffStateRecord } from '../../../src/scene/messages/sceneRecords'
import { buffStates } from '../../content/ids'
import { distance, towards } from './space'
import type { Zone } from './Zone'

// As the client reads the state word. The highest bit is always set.
const STANDING = 0x80000001
const FIGHTING = 0x2
const DEAD = 0x4

/** Who gave or took no blow for so long has left the fight, in milliseconds. */
const CALM = 4000
const BLEEDING_PULSE = 1000
/** How much of his life who bleeds loses with each pulse. */
const BLEEDING_SHARE = 0.02
/** At most, of the attack of who wounded him: a boss has so much life that luck would choose the best against him. */
const BLEEDING_POWER = 0.5

const FRAMES_PER_SECOND = 60
/** Of what is kept in hundredths of a percent. */
const WHOLE = 10_000

/** Somebody on a map who walks, and gives and takes blows. */
export abstract class Fighter {
  /** As the client counts kinds: `CommonStaticType.soType_…` */
  abstract readonly kind: number
  abstract readonly id: number
  abstract readonly level: number
  abstract readonly attack: number
  abstract readonly defence: number
  abstract readonly maxHp: number
  abstract hp: number
  /** In pixels a frame. */
  abstract readonly speed: number
  /** Nowhere while a map is being entered. */
  abstract readonly zone: Zone | null

  pos: Point = { x: 0, y: 0 }
  /** The way that he is on, and the point of it that he reached last. */
  path: readonly Readonly<Point>[] = []
  reached = 0

  /** When he was dazed, in milliseconds. */
  protected dazedSince = 0
  private calmAt = 0
  /** Until when each state lasts. */
  private readonly states = new Map<number, number>()
  private nextPulse = 0
  private woundedBy: Fighter | null = null

  get isDead() {
    return this.hp <= 0
  }

  get isFighting() {
    return this.calmAt > 0
  }

  /** Somebody sits before him, and reads what befalls him. */
  get isPlayed() {
    return false
  }

  get isWalking() {
    return this.path.length > 0
  }

  get isDazed() {
    return this.states.has(buffStates.dazed)
  }

  get isShielded() {
    return this.states.has(buffStates.shielded)
  }

  get stateWord() {
    return (STANDING | (this.isFighting ? FIGHTING : 0) | (this.isDead ? DEAD : 0)) >>> 0
  }

  get stateIds() {
    return [...this.states.keys()]
  }

  /** How hard he strikes somebody. */
  attackOn(_enemy: Fighter) {
    return this.attack
  }

  /** The body that somebody strikes: his blow takes the same share of the life that is there. */
  bodyFor(_enemy: Fighter): Pick<Fighter, 'maxHp' | 'defence'> {
    return this
  }

  /** What he has besides life, attack and defence, by its `PropertyType`, in a fight with somebody. */
  traitOf(_trait: number, _enemy?: Fighter) {
    return 0
  }

  /** The same, of what is in percent. */
  shareOf(trait: number, enemy?: Fighter) {
    return this.traitOf(trait, enemy) / WHOLE
  }

  /** To everybody who sees him, himself among them. */
  tell(code: number, fill: (out: ByteArray) => void) {
    this.zone?.tell([this], code, fill)
  }

  /** What time does to him. */
  beat(now: number) {
    if (this.isFighting && now >= this.calmAt) {
      this.calmAt = 0
      this.tellState()
    }
    if (!this.isDead && this.states.has(buffStates.bleeding) && now >= this.nextPulse) this.bleed(now)
    this.endStates(now)
  }

  joinFight(now: number) {
    this.calmAt = now + CALM
  }

  /** Answers what is left of his life. */
  hurt(damage: number, by: Fighter) {
    this.hp = Math.max(0, this.hp - damage)
    if (!this.isDead) return this.hp
    const { zone } = this
    this.die(by)
    zone?.fell.tell(this, by)
    return this.hp
  }

  /** Dazed, shielded or bleeding for so many seconds. */
  suffer(state: number, seconds: number, now: number, by: Fighter) {
    if (this.isDead) return
    if (state === buffStates.dazed && !this.isDazed) this.dazedSince = now
    if (state === buffStates.bleeding) {
      if (!this.states.has(state)) this.nextPulse = now + BLEEDING_PULSE
      this.woundedBy = by
    }
    this.states.set(state, now + seconds * 1000)
    if (this.isDazed) this.path = []
    this.tellStates()
  }

  /** Certain states end before their time. */
  recover(...states: readonly number[]) {
    const ended = states.filter(state => this.states.delete(state))
    if (ended.length > 0) this.tellStates()
  }

  tellLife(isSeen = false) {
    this.tell(ProtocolCodes.TARGET_UPDATE_BLOOD, out => {
      out.writeByte(this.kind)
      out.writeNumber(this.id)
      out.writeBoolean(isSeen)
      out.writeNumber(this.hp)
      out.writeNumber(this.maxHp)
    })
  }

  tellState() {
    this.tell(ProtocolCodes.SERVERSTATE_UPDATE, out => {
      out.writeNumber(this.id)
      out.writeByte(this.kind)
      out.writeInt(this.stateWord)
    })
  }

  protected die(_by: Fighter) {
    this.path = []
    this.calmAt = 0
    if (this.states.size === 0) return
    this.states.clear()
    this.tellStates()
  }

  protected moveTo(pos: Readonly<Point>) {
    this.pos = { ...pos }
  }

  /** On his way, as far as he comes in so many seconds. */
  protected walkOn(seconds: number) {
    let left = this.speed * FRAMES_PER_SECOND * seconds
    while (left > 0 && this.isWalking) {
      const next = this.path[this.reached + 1]
      if (!next) {
        this.path = []
        return
      }
      const step = distance(this.pos, next)
      this.moveTo(step > left ? towards(this.pos, next, left) : next)
      if (step <= left) this.reached++
      left -= step
    }
  }

  private bleed(now: number) {
    this.nextPulse = now + BLEEDING_PULSE
    const by = this.woundedBy ?? this
    const { maxHp } = this.bodyFor(by)
    const wound = Math.min(maxHp * BLEEDING_SHARE, by.attackOn(this) * BLEEDING_POWER)
    this.hurt(Math.ceil((this.maxHp / maxHp) * wound), by)
    this.tellLife(true)
    if (this.isDead) this.tellState()
  }

  private endStates(now: number) {
    const over = [...this.states].filter(([, end]) => now >= end)
    for (const [state] of over) this.states.delete(state)
    if (over.length > 0) this.tellStates()
  }

  private tellStates() {
    const record = filled(BuffStateRecord, { type: this.kind, id: this.id, states: this.stateIds })
    this.tell(ProtocolCodes.BUFF_STATE_UPDATE, out => record.writeTo(out))
  }
}
