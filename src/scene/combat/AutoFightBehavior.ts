import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { SkillItem } from '../../features/player/SkillItem'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import type { MonsterInfo } from '../models/MonsterInfo'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import { findCastPoint, getApproachDistance, isInRange, OUT_OF_REACH_TIP } from './aim'
import { findRoomAround, hasRoomAt } from './crowding'
import { Patrol } from './Patrol'

const TICKS_PER_UPDATE = 2
/** 3 seconds: after this time the player tries again to reach a target, or to leave a blocked cell. */
const RETRY_DELAY_FRAMES = 180
/** 1.4 seconds of priority for a skill pressed while steering: the player may have to walk up to his target. */
const PRESSED_SKILL_FRAMES = 84

/** Fights for the local player: against the selected target, or in automatic fighting (AFK) against whatever is near. */
export class AutoFightBehavior {
  private frameCount = 0
  private readonly patrol: Patrol
  /** Targets without a path, with the frame from which they may be tried again. */
  private readonly unreachableUntil = new WeakMap<SceneObjectInfo, number>()
  /** The target that the player is walking up to. */
  private approachedTarget: FighterObjectInfo | null = null
  private lastAttackedTarget: FighterObjectInfo | null = null
  /** Until this frame a skill pressed while steering takes priority over the pad. */
  private pressedSkillUntil = 0
  /** Until this frame the player does not step aside again. */
  private nextStepAsideFrame = 0
  /** Until this frame a player on a blocked cell does not ask the server again to move him. */
  private nextPositionFixFrame = 0

  constructor(private readonly selfPlayer: SelfScenePlayerInfo) {
    this.patrol = new Patrol(selfPlayer)
    const { dispatcher } = facade
    selfPlayer.stateInfo.addEventListener(
      EventNames.playerInfo_clientStateUpdate,
      this.clientStateChange,
      this,
    )
    dispatcher.addEventListener(EventNames.sceneInfo_sendSkillOnce, this.sendSkillOnce, this)
    dispatcher.addEventListener(EventNames.sceneInfo_selectAttackTarget, this.selectAttackTargetHandler, this)
  }

  /** Runs `tick` while the player attacks or fights automatically, even if a debuff keeps him from attacking. */
  clientStateChange() {
    const { stateInfo } = this.selfPlayer
    if (stateInfo.getAFK()) this.patrol.start()
    const isPressedWhileSteering = stateInfo.getAttacking() && gameData.isSteering
    this.pressedSkillUntil = isPressedWhileSteering ? this.frameCount + PRESSED_SKILL_FRAMES : 0
    if (stateInfo.getAttackCommon()) facade.ticker.removeTick(this.tick, this)
    else facade.ticker.addTick(this.tick, this)
  }

  /** Whether a skill was pressed while the pad is held, and has not been used yet. */
  get hasPressedSkill() {
    return this.frameCount < this.pressedSkillUntil
  }

  tick() {
    this.frameCount++
    this.patrol.tick()
    // Releasing the pad ends the priority of the pressed skill.
    if (!gameData.isSteering) this.pressedSkillUntil = 0
    if (this.frameCount % TICKS_PER_UPDATE === 0 && !this.isOnWay) this.act()
  }

  /** Whether the player is walking to a target or to the next place, and the target has not come into range. */
  private get isOnWay() {
    return this.selfPlayer.hasArrivalCallback && !this.hasReachedTarget
  }

  /** Whether the target is so close that the player need not walk any farther. */
  private get hasReachedTarget() {
    const skill = this.approachedTarget && this.getASkill()
    if (!this.approachedTarget || !skill) return false
    const distance = facade.stringUtils.getDistance(this.selfPlayer.getPos(), this.approachedTarget.getPos())
    return distance < getApproachDistance(skill)
  }

  /** Uses a skill, walks up to the target, or looks for the next one. */
  private act() {
    if (!this.attackTester.selfCanDoAttack()) return
    const skill = this.getASkill() ?? this.getSkillForApproach()
    if (!skill || this.castWithoutTarget(skill)) return
    const target = this.getATarget()
    if (target) this.fight(skill, target)
    else if (this.selfPlayer.stateInfo.getAFK() && this.isReadyToWalk()) {
      this.approachedTarget = null
      this.patrol.walkToNextPlace()
    }
  }

  /** Skills that need no target are used at once. `tick` uses all others. */
  sendSkillOnce({ data: skill }: GameEvent<SkillItem>) {
    if (skill?.getCanUse() && this.attackTester.selfCanDoAttack()) this.castWithoutTarget(skill)
  }

  /** For a pressed skill without a target: selects the nearest monster, or on PvP maps the nearest enemy player. */
  selectAttackTargetHandler() {
    const { targeting } = this.sceneInfo
    targeting.selectNearestMonster()
    if (!targeting.target) targeting.select(this.findEnemyPlayer())
  }

  /** The pressed skill, else the next one of the automatic rotation, else the basic attack. Null during cooldowns. */
  getASkill() {
    const pressed = this.sceneInfo.getCurrentSkill()
    if (pressed?.getCanUse()) return pressed
    const skill = this.getRotationSkill() ?? this.getBasicAttack()
    return skill?.getCanUse() ? skill : null
  }

  getATarget(): FighterObjectInfo | null {
    const { targeting, sceneMonsterList } = this.sceneInfo
    if (!this.selfPlayer.stateInfo.getAFK()) return targeting.getAttackableTarget()
    const selected = this.isUnreachable(targeting.target) ? null : targeting.getAttackableTarget()
    if (selected) return selected
    const pos = this.selfPlayer.getPos()
    return sceneMonsterList.getAFKMonsterNearPoint(pos, this.isPossibleTarget) ?? this.findEnemyPlayer()
  }

  dispose() {
    const { dispatcher, ticker } = facade
    ticker.removeTick(this.tick, this)
    this.selfPlayer.stateInfo.removeEventListener(
      EventNames.playerInfo_clientStateUpdate,
      this.clientStateChange,
      this,
    )
    dispatcher.removeEventListener(EventNames.sceneInfo_sendSkillOnce, this.sendSkillOnce, this)
    dispatcher.removeEventListener(
      EventNames.sceneInfo_selectAttackTarget,
      this.selectAttackTargetHandler,
      this,
    )
  }

  private get sceneInfo() {
    return this.selfPlayer.sceneModule.sceneInfo
  }

  private get attackTester() {
    return this.selfPlayer.sceneModule.attackTester
  }

  // ---- skills

  /** The next skill that automatic fighting uses in turn. */
  private getRotationSkill() {
    const { skillItemList, copyInfo, allTemplates } = gameData
    const canUseRotation = allTemplates.copyTemplateList.canUseCommonAFKSkill(copyInfo.currentId)
    return this.selfPlayer.stateInfo.getAFK() && canUseRotation ? skillItemList.getAFKSkill() : undefined
  }

  private getBasicAttack() {
    const { skillItemList, copyInfo, allTemplates } = gameData
    const canUseBasicAttack = allTemplates.copyTemplateList.canUseDefaultSkill(copyInfo.currentId)
    return canUseBasicAttack ? skillItemList.getDefaultSkillByCopyId(copyInfo.currentId) : null
  }

  /** While all skills are on cooldown, the player already walks up to the selected target. */
  private getSkillForApproach() {
    return this.selfPlayer.stateInfo.getAttacking() && !this.hasPressedSkill ? this.getBasicAttack() : null
  }

  /** Returns false if the skill needs a target. */
  private castWithoutTarget(skill: SkillItem) {
    const castPoint = findCastPoint(skill, this.selfPlayer)
    if (!castPoint) return false
    if (skill.getCanUse()) this.attackTester.doAttack(skill, this.selfPlayer, castPoint)
    return true
  }

  // ---- the fight

  private fight(skill: SkillItem, target: FighterObjectInfo) {
    this.patrol.waitForRespawns()
    this.sceneInfo.setCurrentSelectObjInfo(target, true)
    const isReady = skill.getCanUse()
    if (isInRange(skill, this.selfPlayer, target)) {
      if (isReady && !this.stepAside(target)) this.attack(skill, target)
      return
    }
    // Walking would cut the attack animation short, so the player follows his target only when the next skill is ready.
    const isStillAttacking = !isReady && target === this.lastAttackedTarget
    if (!isStillAttacking) this.approach(skill, target)
  }

  /**
   * Players of a team who fight the same monster automatically come from the same side, and would all stand on one spot.
   * Returns whether the player has set out.
   */
  private stepAside(target: FighterObjectInfo) {
    const { selfPlayer } = this
    const isCrowded =
      selfPlayer.stateInfo.getAFK() &&
      target.getObjType() === CommonStaticType.soType_monster &&
      !hasRoomAt(selfPlayer, selfPlayer.getPos())
    if (!isCrowded || this.frameCount < this.nextStepAsideFrame || !this.isReadyToWalk()) return false
    this.nextStepAsideFrame = this.frameCount + RETRY_DELAY_FRAMES
    const place = findRoomAround(target.getPos(), selfPlayer)
    if (!place) return false
    // With a callback the walk is not cut short by the next attack.
    this.approachedTarget = null
    return selfPlayer.sceneModule.walkTester.doWalk(gameData.currentMapId, place, 0, () => {})
  }

  private attack(skill: SkillItem, target: FighterObjectInfo) {
    const { selfPlayer } = this
    if (selfPlayer.isWalking) {
      // A walk may cut the corner of a blocked cell, but must not end there.
      if (!selfPlayer.isOnWalkableCell) return
      selfPlayer.stand()
    }
    this.attackTester.doAttack(skill, target)
    this.lastAttackedTarget = target
    this.pressedSkillUntil = 0
  }

  private approach(skill: SkillItem, target: FighterObjectInfo) {
    this.approachedTarget = target
    if (!this.isReadyToWalk()) return
    const { walkTester } = this.selfPlayer.sceneModule
    const distance = getApproachDistance(skill)
    const hasPath = walkTester.doWalk(gameData.currentMapId, target.getPos(), distance, () => {
      this.approachedTarget = null
    })
    if (!hasPath) this.giveUp(target)
  }

  private giveUp(target: FighterObjectInfo) {
    this.unreachableUntil.set(target, this.frameCount + RETRY_DELAY_FRAMES)
    if (this.selfPlayer.stateInfo.getAttacking()) facade.tipsManager.quickTip.show(OUT_OF_REACH_TIP)
    this.sceneInfo.targeting.deselect(target)
  }

  /** A player on a blocked cell cannot walk: he asks the server to move him to a free one. */
  private isReadyToWalk() {
    const { walkTester } = this.selfPlayer.sceneModule
    if (this.selfPlayer.isOnWalkableCell) return walkTester.canWalk()
    if (this.frameCount >= this.nextPositionFixFrame) {
      this.nextPositionFixFrame = this.frameCount + RETRY_DELAY_FRAMES
      walkTester.fixToNearlyCanwalk()
    }
    return false
  }

  // ---- targets

  private readonly isPossibleTarget = (monster: MonsterInfo) =>
    !this.isUnreachable(monster) && this.patrol.isInHuntingGround(monster.getPos())

  /** Looks for players only on maps that have an AFK path and no monsters. */
  private findEnemyPlayer() {
    const { afkPath, scenePlayerList, sceneMonsterList } = this.sceneInfo
    if (afkPath.length === 0 || sceneMonsterList.hasSpawnPoints) return null
    const enemyPlayer = scenePlayerList.getNearlyCanattack(this.selfPlayer.getPos())
    return this.isUnreachable(enemyPlayer) ? null : enemyPlayer
  }

  private isUnreachable(target: SceneObjectInfo | null) {
    return target !== null && this.frameCount < (this.unreachableUntil.get(target) ?? 0)
  }
}
