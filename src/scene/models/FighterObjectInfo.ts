import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { AttackInfo } from '../AttackInfo'
import { AttackBehavior } from '../combat/AttackBehavior'
import { BehitBehavior } from '../combat/BehitBehavior'
import { BuffInfoList } from './BuffInfoList'
import { StateInfo } from './StateInfo'
import { WalkingObjectInfo } from './WalkingObjectInfo'

/** Something that fights: a player, a monster, a pet. */
export class FighterObjectInfo extends WalkingObjectInfo {
  readonly stateInfo = new StateInfo()
  readonly buffInfo = new BuffInfoList()
  /** Its side in the battles of camps. */
  warState = 0
  private readonly attackBehavior = new AttackBehavior(this)
  private readonly behitBehavior = new BehitBehavior(this)
  private _maxHp = 0
  private _hp = 0
  /** Where he shall go as soon as he is on the ground again. */
  private nextWalk: (() => void) | null = null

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

  /** Where blows land, and where damage numbers begin. */
  getHitPos(): Readonly<Point> {
    return this.getPos()
  }

  /** Whoever lies there is passed over by fingers. */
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

  isAlpha() {
    return this.buffInfo.getIsAlpha()
  }

  /** Nobody sets out in the air. */
  override setPath(path: readonly Readonly<Point>[] | null, walkComplete: (() => unknown) | null = null) {
    if (!this.stateInfo.jumping) return super.setPath(path, walkComplete)
    this.nextWalk = path && (() => super.setPath(path, walkComplete))
  }

  land(place: Readonly<Point>) {
    const { nextWalk } = this
    this.putTo(place)
    if (!this.stateInfo.getIsDead()) nextWalk?.()
  }

  /** There he is all at once, whatever way he was on or in the air. */
  putTo(place: Readonly<Point>) {
    this.nextWalk = null
    this.stateInfo.jumping = false
    this.walkStop()
    this.setPos(place)
    this.stand()
  }

  /** Who is slain strikes no more, and lies where he fell. */
  setServerState(word: number) {
    this.stateInfo.setServerState(word)
    if (!this.stateInfo.getIsDead()) return
    this.attackBehavior.breakOff()
    if (this.isWalking) this.stand()
  }

  /** What is seen of his blow. */
  doAttackBehavior(attack: AttackInfo) {
    if (!this.stateInfo.getIsDead()) this.attackBehavior.init(attack)
  }

  /** What is seen of a blow that hits him. */
  doBehitBehavior(attack: AttackInfo) {
    this.behitBehavior.init(attack)
  }

  /** Changes how his skills look; 0 is none. */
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
