import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { Point } from '../../engine/geometry'
import type { SkillItem } from '../../features/player/SkillItem'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import { findCastPoint, getApproachDistance, isInRange, OUT_OF_REACH_TIP } from './aim'

const TICKS_PER_UPDATE = 2
/** 3 seconds in frames: after this time an unreachable target or place is tried again. */
const RETRY_DELAY = 180
/** 5 seconds in frames: how long the player waits for killed monsters to respawn before he moves on. */
const RESPAWN_WAIT = 300
/** Without monsters, a player farther than this from the middle of his hunting ground walks back to it. */
const RETURN_DISTANCE = 200
const ARRIVED_DISTANCE = 2
/** 1.4 seconds in frames: the player may first have to walk up to his target. */
const PRESSED_SKILL_TIME = 84

/** Fights for the own player: against the selected target, or in automatic fighting (AFK) against whatever is near. */
export class AutoFightBehavior {
  private frameCount = 0
  /** Targets without a path, with the frame from which they may be tried again. */
  private readonly unreachableUntil = new WeakMap<SceneObjectInfo, number>()
  /** The target that the player is walking up to. */
  private approachedTarget: FighterObjectInfo | null = null
  private lastUsedSkill: SkillTemplateInfo | null = null
  private nextWanderFrame = 0
  /** Whether the player is walking to the next point of the map's AFK path. */
  private isOnWayToPathPoint = false
  /** The middle of the area in which automatic fighting looks for monsters. Maps with an AFK path don't use it. */
  private huntingGround: Readonly<Point> | null = null
  /** Until this frame the player waits for monsters to respawn. */
  private waitsUntil = 0
  private nextPositionFixFrame = 0
  /** Until this frame a skill pressed while steering takes priority over the pad. */
  private pressedSkillUntil = 0

  constructor(private readonly selfPlayer: SelfScenePlayerInfo) {
    const { dispatcher } = facade
    selfPlayer.stateInfo.addEventListener(
      EventNames.playerInfo_clientStateUpdate,
      this.clientStateChange,
      this,
    )
    dispatcher.addEventListener(EventNames.sceneInfo_sendSkillOnce, this.sendSkillOnce, this)
    dispatcher.addEventListener(EventNames.sceneInfo_selectAttackTarget, this.selectAttackTargetHandler, this)
  }

  /** Ticks as long as the player attacks or fights automatically, also while a debuff keeps him from attacking. */
  clientStateChange() {
    const { stateInfo } = this.selfPlayer
    this.huntingGround = stateInfo.getAFK() ? { ...this.selfPlayer.getPos() } : null
    // With a high latency the player arrives before he is told of the monsters here, so he waits for them.
    if (this.huntingGround && this.sceneInfo.sceneMonsterList.isNearSpawnPoint(this.huntingGround)) {
      this.waitsUntil = this.frameCount + RESPAWN_WAIT
    }
    this.pressedSkillUntil =
      stateInfo.getAttacking() && gameData.isSteering ? this.frameCount + PRESSED_SKILL_TIME : 0
    if (stateInfo.getAttackCommon()) facade.ticker.removeTick(this.tick, this)
    else facade.ticker.addTick(this.tick, this)
  }

  /** Whether a skill was pressed while the pad is held, and has not been used yet. */
  get hasPressedSkill() {
    return this.frameCount < this.pressedSkillUntil
  }

  /** Does nothing while the player walks to a target or along the AFK path, unless the target has come into range. */
  tick() {
    // Releasing the pad ends the priority of the pressed skill.
    if (!gameData.isSteering) this.pressedSkillUntil = 0
    if (++this.frameCount % TICKS_PER_UPDATE !== 0) return
    if (this.selfPlayer.hasArrivalCallback && !this.hasReachedTarget) return
    if (!this.attackTester.selfCanDoAttack()) return
    const skill = this.getASkill() ?? this.getSkillForApproach()
    if (!skill?.template || this.castIfTargetless(skill)) return
    const target = this.getATarget()
    if (target) this.fight(skill, skill.template, target)
    else if (this.selfPlayer.stateInfo.getAFK()) this.wander()
  }

  /** Whether the target has come closer than the player meant to walk up to it. */
  private get hasReachedTarget() {
    const skill = this.approachedTarget && this.getASkill()?.template
    if (!this.approachedTarget || !skill) return false
    return (
      facade.stringUtils.getDistance(this.selfPlayer.getPos(), this.approachedTarget.getPos()) <
      getApproachDistance(skill)
    )
  }

  /** Skills that need no target are used at once. `tick` uses all others. */
  sendSkillOnce({ data: skill }: GameEvent<SkillItem>) {
    if (skill?.getCanUse() && this.attackTester.selfCanDoAttack()) this.castIfTargetless(skill)
  }

  /** For a pressed skill without a target: selects the nearest monster, or on PvP maps the nearest enemy player. */
  selectAttackTargetHandler() {
    const { targeting } = this.sceneInfo
    targeting.selectNearestMonster()
    if (!targeting.target) targeting.select(this.findEnemyPlayer(this.selfPlayer.getPos()))
  }

  /** The pressed skill, else the next one of the automatic rotation, else the basic attack. Null during cooldowns. */
  getASkill() {
    const pressed = this.sceneInfo.getCurrentSkill()
    if (pressed?.getCanUse()) return pressed
    const { skillItemList, copyInfo } = gameData
    const { copyTemplateList } = gameData.allTemplates
    if (this.selfPlayer.stateInfo.getAFK() && copyTemplateList.canUseCommonAFKSkill(copyInfo.currentId)) {
      const skill = skillItemList.getAFKSkill()
      if (skill) return skill
    }
    const basicAttack = this.getBasicAttack()
    return basicAttack?.getCanUse() ? basicAttack : null
  }

  getATarget(): FighterObjectInfo | null {
    const { targeting, sceneMonsterList } = this.sceneInfo
    const isAutoFighting = this.selfPlayer.stateInfo.getAFK()
    const isTargetUnreachable =
      isAutoFighting && targeting.target !== null && this.isUnreachable(targeting.target)
    const enemy = isTargetUnreachable ? null : targeting.getAttackableTarget()
    if (enemy || !isAutoFighting) return enemy
    const pos = this.selfPlayer.getPos()
    const monster = sceneMonsterList.getAFKMonsterNearPoint(
      pos,
      monster => !this.isUnreachable(monster) && this.isInHuntingGround(monster.getPos()),
    )
    return monster ?? this.findEnemyPlayer(pos)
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

  private castIfTargetless(skill: SkillItem) {
    const place = skill.template && findCastPoint(skill.template, this.selfPlayer)
    if (place && skill.getCanUse()) this.attackTester.doAttack(skill, this.selfPlayer, place)
    return place !== null
  }

  private fight(skill: SkillItem, template: SkillTemplateInfo, target: FighterObjectInfo) {
    this.waitsUntil = this.frameCount + RESPAWN_WAIT
    this.sceneInfo.setCurrentSelectObjInfo(target, true)
    // After a ranged attack the player stays where he is until the next skill is ready.
    if (!skill.getCanUse() && this.lastUsedSkill && isInRange(this.lastUsedSkill, this.selfPlayer, target))
      return
    if (isInRange(template, this.selfPlayer, target)) {
      const { isWalking, isOnWalkableCell } = this.selfPlayer
      if (!skill.getCanUse() || (isWalking && !isOnWalkableCell)) return
      if (isWalking) this.selfPlayer.stand()
      this.attackTester.doAttack(skill, target)
      this.lastUsedSkill = template
      this.pressedSkillUntil = 0
      return
    }
    this.approachedTarget = target
    if (!this.canWalk() || this.walk(target.getPos(), getApproachDistance(template))) return
    this.unreachableUntil.set(target, this.frameCount + RETRY_DELAY)
    if (this.selfPlayer.stateInfo.getAttacking()) facade.tipsManager.quickTip.show(OUT_OF_REACH_TIP)
    this.sceneInfo.targeting.deselect(target)
  }

  private getBasicAttack() {
    const { skillItemList, copyInfo } = gameData
    const { copyTemplateList } = gameData.allTemplates
    if (!copyTemplateList.canUseDefaultSkill(copyInfo.currentId)) return null
    return skillItemList.getDefaultSkillByCopyId(copyInfo.currentId)
  }

  /** While all skills are on cooldown, the player already walks up to the selected target. */
  private getSkillForApproach() {
    return this.selfPlayer.stateInfo.getAttacking() && !this.hasPressedSkill ? this.getBasicAttack() : null
  }

  /** Looks for players only on maps that have an AFK path and no monsters. */
  private findEnemyPlayer(pos: Readonly<Point>) {
    const { afkPath, scenePlayerList, sceneMonsterList } = this.sceneInfo
    if (afkPath.length === 0 || sceneMonsterList.hasSpawnPoints) return null
    const enemyPlayer = scenePlayerList.getNearlyCanattack(pos)
    return enemyPlayer && !this.isUnreachable(enemyPlayer) ? enemyPlayer : null
  }

  private isUnreachable(target: SceneObjectInfo) {
    return this.frameCount < (this.unreachableUntil.get(target) ?? 0)
  }

  /** Without a target near, the player walks on along the AFK path, or to the next spawn point of monsters. */
  private wander() {
    if (this.frameCount < this.nextWanderFrame || !this.canWalk()) return
    if (this.isOnWayToPathPoint) this.sceneInfo.returnToAFKPoint()
    this.isOnWayToPathPoint = false
    this.approachedTarget = null
    const pos = this.selfPlayer.getPos()
    const place = this.sceneInfo.getAFKPointAndSetToNextIndex() ?? this.findNextHuntingGround(pos)
    const hasPlace = place !== null && (place.x !== 0 || place.y !== 0)
    if (!hasPlace || facade.stringUtils.getDistance(pos, place) < ARRIVED_DISTANCE) return
    this.walk(place, 0, () => {
      this.isOnWayToPathPoint = false
    })
    this.isOnWayToPathPoint = this.selfPlayer.isWalking
    if (!this.isOnWayToPathPoint) this.nextWanderFrame = this.frameCount + RETRY_DELAY
  }

  /** Following monsters out of the hunting ground would lead the player from one spawn point to the next. */
  private isInHuntingGround(place: Readonly<Point>, radius = gameData.afkRadius) {
    if (!this.huntingGround || this.sceneInfo.afkPath.length > 0) return true
    return facade.stringUtils.getDistance(place, this.huntingGround) <= radius
  }

  private findNextHuntingGround(pos: Readonly<Point>) {
    if (!this.isInHuntingGround(pos, RETURN_DISTANCE)) return this.huntingGround
    if (this.sceneInfo.targeting.staysInArea || this.frameCount < this.waitsUntil) return null
    const next = this.sceneInfo.sceneMonsterList.getAMonsterTemplatePoint(pos)
    this.huntingGround = next ?? this.huntingGround
    return next
  }

  /** A player on a blocked cell first asks the server to move him to a free one. */
  private canWalk() {
    const { walkTester } = this.selfPlayer.sceneModule
    if (this.selfPlayer.isOnWalkableCell) return walkTester.canWalk()
    if (this.frameCount < this.nextPositionFixFrame) return false
    this.nextPositionFixFrame = this.frameCount + RETRY_DELAY
    walkTester.fixToNearlyCanwalk()
    return false
  }

  /** Returns whether there is a path, or the player has arrived. Unlike `walkToPoint` it does not end the fight. */
  private walk(place: Readonly<Point>, stopAtDistance: number, onArrival?: () => void) {
    let hasArrived = false
    this.selfPlayer.sceneModule.walkTester.doWalk(gameData.currentMapId, place, stopAtDistance, () => {
      hasArrived = true
      onArrival?.()
    })
    return hasArrived || this.selfPlayer.hasArrivalCallback
  }
}
