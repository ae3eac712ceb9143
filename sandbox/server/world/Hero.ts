import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { PropertyType } from '../../../src/data/PropertyType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import { FigurePlayerRecord } from '../../../src/features/player/PlayerRecords'
import type { ByteArray } from '../../../src/net/ByteArray'
import { filled } from '../../../src/net/wire'
import { PlayerStyleRecord, ScenePlayerRecord } from '../../../src/scene/messages/sceneRecords'
import { signsOf } from '../bonds'
import type { Playing } from '../Player'
import { withPrivilege } from '../privileges'
import type { Role } from '../Role'
import { TRAITS } from '../strength'
import { bring } from './bring'
import { Fighter } from './Fighter'
import { MOST_DELAY, type Pause } from './Pauses'
import type { Plant } from './Plant'
import { speedByte } from './pace'
import { distance } from './space'
import type { Zone } from './Zone'

const { soType_player, style_isHorse, style_Horse } = CommonStaticType

const WALKING_SPEED = 3.5
const RIDING_SPEED = 5.7
const FRAMES_PER_SECOND = 60
/** Who is dazed or slain may still have walked and struck for so long, in milliseconds. */
const LAST_STEPS = 1000

const HEALING_PULSE = 1000
/** How much of his life who is in no fight gains with each pulse. */
const HEALING_SHARE = 0.05

/** The figure of a role on a map, with or without a player who moves it. */
export class Hero extends Fighter {
  readonly kind = soType_player
  override zone: Zone | null = null
  /** The map that he belongs to, also while his client still reads it. */
  ownZone: Zone | null = null
  /** What he gathers. */
  gathering: Plant | null = null
  /** How far he may have walked since his last step that is known. */
  private reach = 0
  private lastStep = 0
  private nextHealing = 0
  private shownLooks = ''
  private haste = 1

  constructor(
    readonly role: Role,
    readonly player?: Playing,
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

  override get isPlayed() {
    return this.player !== undefined
  }

  protected get properties() {
    return this.role.self.properties
  }

  /** His line broke, or he logged out. */
  get hasLostLine() {
    return this.player !== undefined && !this.role.world.players.has(this.player)
  }

  override traitOf(trait: number) {
    return this.properties.propertys[TRAITS.indexOf(trait)] ?? 0
  }

  get speed() {
    const share = 1 + this.shareOf(PropertyType.MOVE_ADD)
    return (this.isRiding ? RIDING_SPEED : WALKING_SPEED) * share * this.haste
  }

  /** So many times as fast as usual. */
  hurry(haste: number) {
    if (this.haste === haste) return
    this.haste = haste
    this.tellRiding()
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

  /** Who is dazed strikes until he hears of it. */
  get canStrike() {
    if (this.canMove || this.isDead) return this.canMove
    return this.isPlayed && this.role.world.clock.now < this.dazedSince + LAST_STEPS
  }

  /** What he learns from a kill that is worth so much. */
  learnFrom(experience: number) {
    return withPrivilege(this.role, 'experience', experience * this.shareOf(PropertyType.EXP_PER))
  }

  get record() {
    return filled(ScenePlayerRecord, {
      userId: this.id,
      warState: this.ownZone?.sideOf(this) ?? 0,
      maxHp: this.maxHp,
      hp: this.hp,
      figure: filled(FigurePlayerRecord, this.role.self),
      speed: speedByte(this.speed),
      x: Math.round(this.pos.x),
      y: Math.round(this.pos.y),
      ...signsOf(this.role),
      titleId: this.role.titleId,
      serverState: this.stateWord,
      buffStates: this.stateIds,
      pathIndex: this.reached,
      path: [...this.path],
    })
  }

  override beat(now: number) {
    super.beat(now)
    if (now < this.nextHealing || this.isFighting || this.isDead || this.hp >= this.maxHp) return
    this.nextHealing = now + HEALING_PULSE
    this.heal(Math.ceil(this.maxHp * HEALING_SHARE * (1 + this.shareOf(PropertyType.HP_HUIFU))))
  }

  /** Before everybody's eyes; what he drank he also reads as a number. */
  heal(amount: number, isSeen = false) {
    this.hp = Math.min(this.maxHp, this.hp + amount)
    this.tellLife(isSeen)
  }

  /** Out of a copy, to where he was before. */
  comeHome() {
    const { mapId, place, world } = this.role
    const outside = world.zones.get(mapId)
    bring(this, outside, place ?? outside.arrival)
  }

  /** For what his own client knows already. */
  tellOthers(code: number, fill: (out: ByteArray) => void) {
    this.zone?.tell([this], code, fill, this)
  }

  /** Foes whom he leaves to others. */
  spares(_foe: Fighter) {
    return false
  }

  /** Whether he can have done something again. */
  hasRested(pauses: readonly Pause[]) {
    const { pauses: own, world } = this.role
    return own.areOver(pauses, world.clock.now)
  }

  /** He has done it. Only who plays has a line on which word of it comes late. */
  rest(pauses: readonly Pause[]) {
    const { pauses: own, world } = this.role
    own.begin(pauses, world.clock.now, this.player ? MOST_DELAY : 0)
  }

  /** Puts him somewhere without a walk. */
  place(pos: Readonly<Point>) {
    this.path = []
    this.moveTo(pos)
  }

  /**
   * His player reports where he is. Answers whether he can have come so far: who is dazed or slain on his way goes on
   * until he hears of it.
   */
  stepTo(pos: Readonly<Point>, now: number) {
    const perSecond = this.speed * FRAMES_PER_SECOND
    if (this.canMove) this.reach += ((now - this.lastStep) / 1000) * perSecond
    this.reach = Math.min(this.reach, (perSecond * (this.canMove ? MOST_DELAY : LAST_STEPS)) / 1000)
    this.lastStep = now
    const step = distance(this.pos, pos)
    if (step > this.reach) return false
    this.reach -= step
    this.moveTo(pos)
    return true
  }

  mount(isRiding: boolean) {
    if (this.isRiding === isRiding) return
    this.role.self.styles[style_isHorse] = isRiding
    this.tellRiding()
  }

  tellRiding() {
    this.tell(ProtocolCodes.HORSE_UP, out => {
      out.writeNumber(this.id)
      out.writeBoolean(this.isRiding)
      out.writeByte(speedByte(this.speed))
    })
  }

  /** After he put on something else, was given something new to show, or walks faster. */
  showLooks() {
    const { styles } = this.role.self
    const speed = speedByte(this.speed)
    const looks = JSON.stringify([styles, speed])
    if (looks === this.shownLooks) return
    this.shownLooks = looks
    const record = filled(PlayerStyleRecord, {
      userId: this.id,
      warState: this.ownZone?.sideOf(this) ?? 0,
      styles,
      speed,
    })
    this.tell(ProtocolCodes.PLAYER_STYLE_UPDATE, out => record.writeTo(out))
  }

  protected override moveTo(pos: Readonly<Point>) {
    const before = this.pos
    this.pos = { ...pos }
    this.zone?.moved(this, before)
  }
}
