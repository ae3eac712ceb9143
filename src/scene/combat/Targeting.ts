import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import { NOT_GATHERING } from '../models/SelfScenePlayerInfo'
import { WalkingObjectInfo } from '../models/WalkingObjectInfo'
import type { SceneInfo } from '../SceneInfo'

/** Targets farther away are deselected. For players who were selected by a tap the second distance counts. */
const MAX_TARGET_DISTANCE = 300
const MAX_CHOSEN_PLAYER_DISTANCE = 1500

/**
 * The local player's target, and whether he attacks it, fights automatically or does neither; his `StateInfo` says which.
 * All code selects targets through this class, so that automatic selection does not override the player's choice.
 */
export class Targeting {
  target: SceneObjectInfo | null = null
  /** Whether automatic fighting selected the target. False after a tap and any other selection. */
  isAutoSelected = false
  /** Automatic fighting was started for this area only: the player waits here for respawns instead of moving on. */
  staysInArea = false
  /** The target for which the player was already told why it cannot be attacked. */
  private refusedTarget: SceneObjectInfo | null = null

  constructor(private readonly sceneInfo: SceneInfo) {}

  // ---- attacking, automatic fighting, neither

  /** For a tapped object: selects and attacks it. Automatic fighting stays on and continues with this target. */
  attackObject(object: SceneObjectInfo) {
    this.select(object)
    this.isAutoSelected = false
    this.refusedTarget = null
    if (this.self?.stateInfo.getAFK()) this.self.stand()
    else this.attackTester.startAttack()
  }

  /** Attacks the selected target, however far away it is. */
  startAttack() {
    const { self } = this
    if (!self || self.stateInfo.getIsDead()) return
    this.refusedTarget = null
    // Listeners are told only when the state changes, so it is reset first: they must hear of a repeated attack, too.
    self.stateInfo.setAttackCommon()
    const isTargetRefused = this.target !== null && this.getAttackableTarget() === null
    if (!isTargetRefused) self.stateInfo.setAttacking()
    // A step with the pad may cut the corner of a blocked cell, and must not end there.
    const isStepOverCorner = !self.hasArrivalCallback && !self.isOnWalkableCell
    if (!isStepOverCorner) self.stand()
  }

  /** Starts to attack one monster after the other (AFK). A target that the player taps comes first. */
  startAutoFight(staysInArea = false) {
    const { self } = this
    if (!self || self.stateInfo.getIsDead()) return
    this.staysInArea = staysInArea
    // Listeners are told only when the state changes, so it is reset first: they must hear of a new start, too.
    self.stateInfo.setAttackCommon()
    self.stateInfo.setAFK()
    self.setCollectId(NOT_GATHERING)
    self.stand()
  }

  stopFighting() {
    this.self?.stateInfo.setAttackCommon()
  }

  // ---- the target

  /** A ring on the ground marks the target. */
  select(object: SceneObjectInfo | null, isAutoSelected = false) {
    const previousTarget = this.target
    if (object === previousTarget || (object && object === this.self)) return
    this.target = object
    this.isAutoSelected = isAutoSelected
    this.refusedTarget = null
    previousTarget?.setSelected(false)
    object?.setSelected(true)
    this.sceneInfo.tell(EventNames.sceneInfo_selectChange)
  }

  /** Keeps the present target if it can be attacked. */
  selectNearestMonster() {
    const { self, sceneInfo } = this
    if (!self || this.attackTester.targetCanBeAttack(this.target, true)) return
    this.select(sceneInfo.sceneMonsterList.getAFKMonsterNearPoint(self.getPos()))
  }

  /**
   * The selected target if it can be attacked. If not, the attack ends, and the player is told why, once per target.
   */
  getAttackableTarget(): FighterObjectInfo | null {
    const { target } = this
    if (this.attackTester.targetCanBeAttack(target, target !== this.refusedTarget)) return target
    this.refusedTarget = target
    if (this.isAttacking) this.stopFighting()
    return null
  }

  /** If the object is the target, deselects it and ends the attack. */
  deselect(object: SceneObjectInfo) {
    if (this.target !== object) return
    this.select(null)
    if (this.isAttacking) this.stopFighting()
  }

  /** The local player was hit: selects the attacker, unless the present target can be attacked. */
  selectAttacker(attacker: SceneObjectInfo | undefined) {
    if (!this.self || this.self.stateInfo.getIsDead()) return
    if (this.attackTester.targetCanBeAttack(this.target, false)) return
    const enemy = attacker ?? null
    this.select(this.attackTester.targetCanBeAttack(enemy, false) ? enemy : null)
  }

  /** Deselects a target that is too far away or on a blocked cell, unless the player is attacking it. */
  deselectOutOfReach() {
    const { self, target } = this
    if (!self || !target || this.isTargetInUse) return
    const isChosenPlayer = target instanceof ScenePlayerInfo && !this.isAutoSelected
    const distance = facade.stringUtils.getDistance(self.getPos(), target.getPos())
    const maxDistance = isChosenPlayer ? MAX_CHOSEN_PLAYER_DISTANCE : MAX_TARGET_DISTANCE
    const isWalking = target instanceof WalkingObjectInfo && target.isWalking
    const isOnBlockedCell = !isWalking && !target.isOnWalkableCell
    if (distance > maxDistance || isOnBlockedCell) this.select(null)
  }

  /** If the target is gone or out of reach: selects the nearest object, and ends the attack. */
  selectNearest() {
    this.deselectOutOfReach()
    if (!this.self || this.target) return
    this.select(this.sceneInfo.getNearlySelectRole(this.self.getPos()))
    this.stopFighting()
  }

  private get self() {
    return this.sceneInfo.scenePlayerList.selfPlayer
  }

  private get attackTester() {
    return this.sceneInfo.sceneModule.attackTester
  }

  private get isAttacking() {
    return this.self?.stateInfo.getAttacking() === true
  }

  /** Whether the player attacks the target, or fights automatically and the target was not selected automatically. */
  private get isTargetInUse() {
    return this.isAttacking || (this.self?.stateInfo.getAFK() === true && !this.isAutoSelected)
  }
}
