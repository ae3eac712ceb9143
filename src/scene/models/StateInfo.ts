import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'

// Bits of the state word that the server sends. The highest one is always set, so words are kept unsigned.
const COMMON = 0x1
const FIGHT = 0x2
const DEAD = 0x4
const START_STATE = 0x80000001

// What the client has the fighter do
const NOTHING = 0
const ATTACKING = 1
const AFK = 2

/** Whether a fighter stands, fights or is dead, and what it is doing about its enemies. */
export class StateInfo extends EventDispatcher {
  /** For the time of a jump. */
  jumping = false
  private _state = START_STATE
  private attackState = NOTHING

  setServerState(word: number) {
    const state = word >>> 0
    if (this._state === state) return
    this._state = state
    this.tell(EventNames.playerInfo_stateUpdate)
  }

  /** Back to life, or out of a fight. */
  setServerCommon() {
    this.setServerState(this._state & ~(FIGHT | DEAD))
  }

  getIsCommon() {
    return this.has(COMMON)
  }

  getIsFight() {
    return this.has(FIGHT)
  }

  getIsDead() {
    return this.has(DEAD)
  }

  getCanMove() {
    return !this.getIsDead() && !this.jumping
  }

  canAttack() {
    return !this.getIsDead()
  }

  getCanBeAttack() {
    return !this.getIsDead()
  }

  getCanUseSkill() {
    return !this.getIsDead()
  }

  /** Automatic fighting: it looks for enemies by itself. */
  getAFK() {
    return this.attackState === AFK
  }

  setAFK() {
    this.setAttackState(AFK)
  }

  /** It fights the enemy that was chosen. */
  getAttacking() {
    return this.attackState === ATTACKING
  }

  setAttacking() {
    this.setAttackState(ATTACKING)
  }

  getAttackCommon() {
    return this.attackState === NOTHING
  }

  setAttackCommon() {
    this.setAttackState(NOTHING)
  }

  private has(bit: number) {
    return (this._state & bit) !== 0
  }

  private setAttackState(state: number) {
    if (this.attackState === state) return
    this.attackState = state
    this.tell(EventNames.playerInfo_clientStateUpdate)
  }
}
