import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'

// Bits of the state word that the server sends. The highest one is always set, so words are kept unsigned.
const COMMON_FLAG = 0x1
const FIGHTING_FLAG = 0x2
const DEAD_FLAG = 0x4
const INITIAL_STATE = 0x80000001

// What the local player does about his enemies. The server does not know it.
const IDLE = 0
const ATTACKING = 1
const AFK = 2

/** A fighter's state: what the server says (fighting, dead), and whether it attacks or fights automatically. */
export class StateInfo extends EventDispatcher {
  jumping = false
  private _state = INITIAL_STATE
  private attackState = IDLE

  setServerState(word: number) {
    const state = word >>> 0
    if (this._state === state) return
    this._state = state
    this.tell(EventNames.playerInfo_stateUpdate)
  }

  /** Clears the flags for fighting and for death. Called after a revival. */
  setServerCommon() {
    this.setServerState(this._state & ~(FIGHTING_FLAG | DEAD_FLAG))
  }

  getIsCommon() {
    return this.hasFlag(COMMON_FLAG)
  }

  getIsFight() {
    return this.hasFlag(FIGHTING_FLAG)
  }

  getIsDead() {
    return this.hasFlag(DEAD_FLAG)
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

  /** Automatic fighting: the player looks for enemies by himself. */
  getAFK() {
    return this.attackState === AFK
  }

  setAFK() {
    this.setAttackState(AFK)
  }

  /** The player attacks the selected target. */
  getAttacking() {
    return this.attackState === ATTACKING
  }

  setAttacking() {
    this.setAttackState(ATTACKING)
  }

  /** The player neither attacks nor fights automatically. */
  getAttackCommon() {
    return this.attackState === IDLE
  }

  setAttackCommon() {
    this.setAttackState(IDLE)
  }

  private hasFlag(bit: number) {
    return (this._state & bit) !== 0
  }

  private setAttackState(state: number) {
    if (this.attackState === state) return
    this.attackState = state
    this.tell(EventNames.playerInfo_clientStateUpdate)
  }
}
