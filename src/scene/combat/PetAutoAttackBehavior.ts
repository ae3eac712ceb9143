import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { PetInfo } from '../models/PetInfo'
import type { StateInfo } from '../models/StateInfo'
import { findCastPoint, isInRange } from './aim'

const TICKS_PER_ATTEMPT = 3

/** Makes the local player's pet attack while the player fights. It stays beside him, so its range is measured from him. */
export class PetAutoAttackBehavior {
  private tickCount = 0

  constructor(
    private readonly selfPet: PetInfo,
    private readonly selfState: StateInfo,
  ) {
    selfState.addEventListener(EventNames.playerInfo_clientStateUpdate, this.check, this)
    this.sceneInfo.addEventListener(EventNames.sceneInfo_selectChange, this.check, this)
  }

  /** Starts the pet's attacks if the player fights and has a target, and otherwise stops them. */
  check() {
    const isFighting = this.selfState.getAttacking() || this.selfState.getAFK()
    if (isFighting && this.findTarget()) this.startAttack()
    else this.stopAttack()
  }

  startAttack() {
    this.stand()
    facade.ticker.addTick(this.tick, this)
  }

  stopAttack() {
    facade.ticker.removeTick(this.tick, this)
  }

  tick() {
    if (++this.tickCount % TICKS_PER_ATTEMPT !== 0) return
    const self = this.sceneInfo.scenePlayerList.selfPlayer
    if (!self || !this.attackTester.selfCanDoAttack()) return
    const skill = this.getASkill()
    if (!skill) return
    const castPoint = findCastPoint(skill, self)
    const needsEnemy = castPoint === null
    const target = needsEnemy ? this.findTarget() : self
    if (!target) return
    if (needsEnemy && !isInRange(skill, self, target)) return
    this.stand()
    this.attackTester.petDoAttack(skill, target, castPoint)
  }

  getASkill() {
    const pet = gameData.advanceItemList.getItemByType(CommonStaticType.style_Pet)
    return pet?.afkSkillList.find(skill => skill.getCanUse())
  }

  dispose() {
    this.selfState.removeEventListener(EventNames.playerInfo_clientStateUpdate, this.check, this)
    this.sceneInfo.removeEventListener(EventNames.sceneInfo_selectChange, this.check, this)
    this.stopAttack()
  }

  private get sceneInfo() {
    return this.selfPet.sceneModule.sceneInfo
  }

  private get attackTester() {
    return this.selfPet.sceneModule.attackTester
  }

  /** Pets don't attack while walking. */
  private stand() {
    if (this.selfPet.isWalking) this.selfPet.stand()
  }

  private findTarget() {
    const selected = this.sceneInfo.getCurrentSelectObjInfo()
    return this.attackTester.targetCanBeAttack(selected, false) ? selected : null
  }
}
