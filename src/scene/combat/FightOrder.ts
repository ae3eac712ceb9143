import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import { WalkingObjectInfo } from '../models/WalkingObjectInfo'
import type { SceneInfo } from '../SceneInfo'

/** Farther away nobody stays selected, but for players whom the player chose himself. */
const CLEAR_DISTANCE = 300
const CLEAR_DISTANCE_CHOSEN = 1500

/**
 * Whom the own player fights. He strikes the one that he was shown, looks for somebody by himself, or does nothing; his
 * state says which. Whoever points at somebody does it here, so that nobody turns him away from what he was told.
 */
export class FightOrder {
  target: SceneObjectInfo | null = null
  /** Automatic fighting chose the target, not the player. */
  isOwnChoice = false
  /** A task wants those who live where he hunts. */
  isSent = false
  /** The player has read why not. */
  private refused: SceneObjectInfo | null = null

  constructor(private readonly sceneInfo: SceneInfo) {}

  // ---- the three orders

  /** The player points at somebody. Who hunts goes on with him, all others strike him. */
  pointAt(object: SceneObjectInfo) {
    this.select(object)
    this.isOwnChoice = false
    this.refused = null
    if (this.self?.stateInfo.getAFK()) this.self.stand()
    else this.attackTester.startAttack()
  }

  /** Strikes whom he has selected, however far away that is. */
  strike() {
    const { self } = this
    if (!self || self.stateInfo.getIsDead()) return
    this.refused = null
    self.stateInfo.setAttackCommon()
    if (!this.target || this.findEnemy()) self.stateInfo.setAttacking()
    if (self.isExpected || self.isOnGround) self.stand()
  }

  /** Looks for somebody, and then for the next one. Whom the player points at comes first. */
  hunt(isSent = false) {
    const { self } = this
    if (!self || self.stateInfo.getIsDead()) return
    this.isSent = isSent
    self.stateInfo.setAttackCommon()
    self.stateInfo.setAFK()
    self.setCollectId(-1)
    self.stand()
  }

  /** Strikes nobody. */
  rest() {
    this.self?.stateInfo.setAttackCommon()
  }

  // ---- whom

  /** A ring marks him. */
  select(object: SceneObjectInfo | null, isOwnChoice = false) {
    const former = this.target
    if (object === former || (object && object === this.self)) return
    this.target = object
    this.isOwnChoice = isOwnChoice
    this.refused = null
    former?.setSelected(false)
    object?.setSelected(true)
    this.sceneInfo.tell(EventNames.sceneInfo_selectChange)
  }

  /** Whoever strikes without having pointed at anybody means the nearest. */
  selectEnemy() {
    const { self, sceneInfo } = this
    if (!self || this.attackTester.targetCanBeAttack(this.target, true)) return
    this.select(sceneInfo.sceneMonsterList.getAFKMonsterNearPoint(self.getPos()))
  }

  /** The selected one, if he may be attacked. Otherwise the player reads once why not, and the attack is over. */
  findEnemy(): FighterObjectInfo | null {
    const { target } = this
    if (this.attackTester.targetCanBeAttack(target, target !== this.refused)) return target
    this.refused = target
    if (this.isStriking) this.rest()
    return null
  }

  /** He is dead, or gone. */
  lose(object: SceneObjectInfo) {
    if (this.target !== object) return
    this.select(null)
    if (this.isStriking) this.rest()
  }

  /** Somebody has struck him: he strikes back unless he has somebody else to fight. */
  turnTo(attacker: SceneObjectInfo | undefined) {
    if (!this.self || this.self.stateInfo.getIsDead()) return
    const enemy = [this.target, attacker ?? null].find(object =>
      this.attackTester.targetCanBeAttack(object, false),
    )
    this.select(enemy ?? null)
  }

  /** Who went out of reach, or where nobody can follow, is let go, but for whom the player wants to be struck. */
  forgetFar() {
    const { self, target } = this
    if (!self || !target || this.isWanted) return
    const isChosen = target instanceof ScenePlayerInfo && !this.isOwnChoice
    const distance = facade.stringUtils.getDistance(self.getPos(), target.getPos())
    const isFar = distance > (isChosen ? CLEAR_DISTANCE_CHOSEN : CLEAR_DISTANCE)
    const isPassing = target instanceof WalkingObjectInfo && target.isWalking
    if (isFar || !(isPassing || target.isOnGround)) this.select(null)
  }

  /** Who has nobody turns to whoever is near. */
  lookAround() {
    this.forgetFar()
    if (!this.self || this.target) return
    this.select(this.sceneInfo.getNearlySelectRole(this.self.getPos()))
    this.rest()
  }

  private get self() {
    return this.sceneInfo.scenePlayerList.selfPlayer
  }

  private get attackTester() {
    return this.sceneInfo.sceneModule.attackTester
  }

  private get isStriking() {
    return this.self?.stateInfo.getAttacking() === true
  }

  /** He was shown this one, and has not finished with it. */
  private get isWanted() {
    return this.isStriking || (this.self?.stateInfo.getAFK() === true && !this.isOwnChoice)
  }
}
