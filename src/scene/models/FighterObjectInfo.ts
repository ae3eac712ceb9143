import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { AttackInfo } from '../AttackInfo'
import { AttackBehavior } from '../combat/AttackBehavior'
import { BehitBehavior } from '../combat/BehitBehavior'
import { BuffInfoList } from './BuffInfoList'
import { StateInfo } from './StateInfo'
import { WalkingObjectInfo } from './WalkingObjectInfo'

/** A player, a monster or a pet. */
export class FighterObjectInfo extends WalkingObjectInfo {
  readonly stateInfo = new StateInfo()
  readonly buffInfo = new BuffInfoList()
  /** The fighter's team in team battles. */
  warState = 0
  private readonly attackBehavior = new AttackBehavior(this)
  private readonly behitBehavior = new BehitBehavior(this)
  private _maxHp = 0
  private _hp = 0
  /** A walk that was requested during a jump and starts after the landing. */
  private walkAfterJump: (() => void) | null = null

  getMaxHp() {
    return this._maxHp
  }

  getHp() {
    return this._hp
  }

  setHP(current: number, total: number) {
    const hp = Math.max(0, Math.min(current, total))
    if (this._hp === hp && this._maxHp === total) return
    this._hp = hp
    this._maxHp = total
    this.tell(EventNames.playerInfo_hpUpdate)
  }

  /** Where the effects of attacks are shown. */
  getHitPos(): Readonly<Point> {
    return this.getPos()
  }

  /** Taps go through dead fighters. */
  override canBeSelect() {
    return !this.stateInfo.getIsDead()
  }

  isCanMove() {
    return this.buffInfo.getCanMove() && this.stateInfo.getCanMove()
  }

  canAttack() {
    return this.buffInfo.canAttack() && this.stateInfo.canAttack()
  }

  canBeAttacked() {
    return !this.buffInfo.getIsWudi() && this.stateInfo.getCanBeAttack()
  }

  isCanUseSkill() {
    return this.buffInfo.getCanUseSkill() && this.stateInfo.getCanUseSkill()
  }

  /** Whether a buff makes the fighter translucent. */
  isAlpha() {
    return this.buffInfo.getIsAlpha()
  }

  /** During a jump the walk is postponed until the landing. */
  override setPath(path: readonly Readonly<Point>[] | null, walkComplete: (() => unknown) | null = null) {
    if (!this.stateInfo.jumping) return super.setPath(path, walkComplete)
    this.walkAfterJump = path && (() => super.setPath(path, walkComplete))
  }

  land(place: Readonly<Point>) {
    const { walkAfterJump } = this
    this.teleport(place)
    if (!this.stateInfo.getIsDead()) walkAfterJump?.()
  }

  /** Moves the fighter to another place at once, and ends any walk or jump. */
  teleport(place: Readonly<Point>) {
    this.walkAfterJump = null
    this.stateInfo.jumping = false
    this.walkStop()
    this.setPos(place)
    this.stand()
  }

  /** Death ends the fighter's attack and walk. */
  setServerState(word: number) {
    this.stateInfo.setServerState(word)
    if (!this.stateInfo.getIsDead()) return
    this.attackBehavior.cancel()
    if (this.isWalking) this.stand()
  }

  /** Shows an attack by this fighter. */
  doAttackBehavior(attack: AttackInfo) {
    if (!this.stateInfo.getIsDead()) this.attackBehavior.init(attack)
  }

  /** Shows an attack that hits this fighter. */
  doBehitBehavior(attack: AttackInfo) {
    this.behitBehavior.init(attack)
  }

  /** The kind of god weapon (神兵) in use, which changes the effects of skills; 0 means none. */
  getGodWeapon() {
    return 0
  }

  override dispose() {
    this.attackBehavior.dispose()
    this.behitBehavior.dispose()
    this.stateInfo.dispose()
    this.buffInfo.dispose()
    super.dispose()
  }
}
