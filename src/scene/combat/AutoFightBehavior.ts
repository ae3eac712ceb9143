import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { Point } from '../../engine/geometry'
import type { SkillItem } from '../../features/player/SkillItem'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import { findOwnAim, getApproach, isInRange, OUT_OF_REACH } from './aim'

const TICKS_PER_PASS = 2
/** 3 seconds, after which a place without a way to it is tried again. */
const REST = 180
/** 5 seconds, in which those come back whom he was sent to fight. */
const STAY = 300
/** Nearer than that he is still at his den. */
const NEAR = 200
const THERE = 2
/** 1.4 seconds: he may have to come up to his foe. */
const BLOW_TIME = 84

/** Fights for the own player: against whom he chose, or, in automatic fighting, against whoever is near. */
export class AutoFightBehavior {
  private frameCount = 0
  /** Whom no way leads to, and until which frame they are left alone. */
  private readonly leftOut = new WeakMap<SceneObjectInfo, number>()
  /** To whom he is on his way. */
  private quarry: FighterObjectInfo | null = null
  /** With what he struck last. */
  private lastBlow: SkillTemplateInfo | null = null
  private wanderFrom = 0
  /** Along the map, and not there yet. */
  private isUnderWay = false
  /** Where he was sent. He fights around it, until it has been empty for so long. Where the map has a way he follows that. */
  private den: Readonly<Point> | null = null
  private staysUntil = 0
  private askForGroundFrom = 0
  /** Until which frame a blow that he was told while the pad led him comes before its steps. */
  private owedUntil = 0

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

  /** Who cannot fight at that moment, since a spell holds his hands, begins when he can. */
  clientStateChange() {
    const { stateInfo } = this.selfPlayer
    this.den = stateInfo.getAFK() ? { ...this.selfPlayer.getPos() } : null
    // On a slow line he is there before he hears of them.
    if (this.den && this.sceneInfo.sceneMonsterList.isHome(this.den)) this.staysUntil = this.frameCount + STAY
    this.owedUntil = stateInfo.getAttacking() && gameData.isSteering ? this.frameCount + BLOW_TIME : 0
    if (stateInfo.getAttackCommon()) facade.ticker.removeTick(this.tick, this)
    else facade.ticker.addTick(this.tick, this)
  }

  /** The player steers with one thumb and told him with the other to strike, and he has not done it yet. */
  get owesBlow() {
    return this.frameCount < this.owedUntil
  }

  /** On his way to a target or along the map he does nothing else. */
  tick() {
    // Who pushes the pad anew wants to be gone.
    if (!gameData.isSteering) this.owedUntil = 0
    if (++this.frameCount % TICKS_PER_PASS !== 0 || (this.selfPlayer.isExpected && !this.isMet)) return
    if (!this.attackTester.selfCanDoAttack()) return
    const skill = this.getASkill() ?? this.getSkillToComeWith()
    if (!skill?.template || this.castWithoutTarget(skill)) return
    const target = this.getATarget()
    if (target) this.fight(skill, skill.template, target)
    else if (this.selfPlayer.stateInfo.getAFK()) this.wander()
  }

  /** To whom he goes has come nearer than he would have gone: he runs neither past nor into him. */
  private get isMet() {
    const skill = this.quarry && this.getASkill()?.template
    if (!this.quarry || !skill) return false
    return facade.stringUtils.getDistance(this.selfPlayer.getPos(), this.quarry.getPos()) < getApproach(skill)
  }

  /** What needs no target is not kept waiting. */
  sendSkillOnce({ data: skill }: GameEvent<SkillItem>) {
    if (skill?.getCanUse() && this.attackTester.selfCanDoAttack()) this.castWithoutTarget(skill)
  }

  /** Whom he means by pressing a skill: where players meet to fight, the nearest of them. */
  selectAttackTargetHandler() {
    const { fightOrder } = this.sceneInfo
    fightOrder.selectEnemy()
    if (!fightOrder.target) fightOrder.select(this.findRival(this.selfPlayer.getPos()))
  }

  /** What the player pressed, then what takes its turn, then the plain blow. */
  getASkill() {
    const pressed = this.sceneInfo.getCurrentSkill()
    if (pressed?.getCanUse()) return pressed
    const { skillItemList, copyInfo } = gameData
    const { copyTemplateList } = gameData.allTemplates
    if (this.selfPlayer.stateInfo.getAFK() && copyTemplateList.canUseCommonAFKSkill(copyInfo.currentId)) {
      const skill = skillItemList.getAFKSkill()
      if (skill) return skill
    }
    const plain = this.getPlainSkill()
    return plain?.getCanUse() ? plain : null
  }

  getATarget(): FighterObjectInfo | null {
    const { fightOrder, sceneMonsterList } = this.sceneInfo
    const isHunting = this.selfPlayer.stateInfo.getAFK()
    const isLeftOut = isHunting && fightOrder.target !== null && this.isLeftOut(fightOrder.target)
    const enemy = isLeftOut ? null : fightOrder.findEnemy()
    if (enemy || !isHunting) return enemy
    const pos = this.selfPlayer.getPos()
    const monster = sceneMonsterList.getAFKMonsterNearPoint(
      pos,
      monster => !this.isLeftOut(monster) && this.isAtDen(monster.getPos()),
    )
    return monster ?? this.findRival(pos)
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

  private castWithoutTarget(skill: SkillItem) {
    const place = skill.template && findOwnAim(skill.template, this.selfPlayer)
    if (place && skill.getCanUse()) this.attackTester.doAttack(skill, this.selfPlayer, place)
    return place !== null
  }

  private fight(skill: SkillItem, template: SkillTemplateInfo, target: FighterObjectInfo) {
    this.staysUntil = this.frameCount + STAY
    this.sceneInfo.setCurrentSelectObjInfo(target, true)
    // Whom he has just struck from afar he lets be until his weapon has come down.
    if (!skill.getCanUse() && this.lastBlow && isInRange(this.lastBlow, this.selfPlayer, target)) return
    if (isInRange(template, this.selfPlayer, target)) {
      const { isWalking, isOnGround } = this.selfPlayer
      if (!skill.getCanUse() || (isWalking && !isOnGround)) return
      if (isWalking) this.selfPlayer.stand()
      this.attackTester.doAttack(skill, target)
      this.lastBlow = template
      this.owedUntil = 0
      return
    }
    this.quarry = target
    if (!this.canWalk() || this.walk(target.getPos(), getApproach(template))) return
    this.leftOut.set(target, this.frameCount + REST)
    if (this.selfPlayer.stateInfo.getAttacking()) facade.tipsManager.quickTip.show(OUT_OF_REACH)
    this.sceneInfo.fightOrder.lose(target)
  }

  private getPlainSkill() {
    const { skillItemList, copyInfo } = gameData
    const { copyTemplateList } = gameData.allTemplates
    if (!copyTemplateList.canUseDefaultSkill(copyInfo.currentId)) return null
    return skillItemList.getDefaultSkillByCopyId(copyInfo.currentId)
  }

  /** While all his skills rest he comes up to whom he was shown. */
  private getSkillToComeWith() {
    return this.selfPlayer.stateInfo.getAttacking() && !this.owesBlow ? this.getPlainSkill() : null
  }

  /** Where the map leads players to each other, and nothing else lives. */
  private findRival(pos: Readonly<Point>) {
    const { afkPath, scenePlayerList, sceneMonsterList } = this.sceneInfo
    if (afkPath.length === 0 || sceneMonsterList.hasHomes) return null
    const rival = scenePlayerList.getNearlyCanattack(pos)
    return rival && !this.isLeftOut(rival) ? rival : null
  }

  private isLeftOut(target: SceneObjectInfo) {
    return this.frameCount < (this.leftOut.get(target) ?? 0)
  }

  /** Nobody is near: he goes on along the map's way, or to where monsters live. */
  private wander() {
    if (this.frameCount < this.wanderFrom || !this.canWalk()) return
    if (this.isUnderWay) this.sceneInfo.returnToAFKPoint()
    this.isUnderWay = false
    this.quarry = null
    const pos = this.selfPlayer.getPos()
    const place = this.sceneInfo.getAFKPointAndSetToNextIndex() ?? this.findDen(pos)
    const isPlace = place !== null && (place.x !== 0 || place.y !== 0)
    if (!isPlace || facade.stringUtils.getDistance(pos, place) < THERE) return
    this.walk(place, 0, () => {
      this.isUnderWay = false
    })
    this.isUnderWay = this.selfPlayer.isWalking
    if (!this.isUnderWay) this.wanderFrom = this.frameCount + REST
  }

  /** Somebody may draw monsters from one den to the next: whoever followed them would never come back. */
  private isAtDen(place: Readonly<Point>, radius = gameData.afkRadius) {
    if (!this.den || this.sceneInfo.afkPath.length > 0) return true
    return facade.stringUtils.getDistance(place, this.den) <= radius
  }

  private findDen(pos: Readonly<Point>) {
    if (!this.isAtDen(pos, NEAR)) return this.den
    if (this.sceneInfo.fightOrder.isSent || this.frameCount < this.staysUntil) return null
    const next = this.sceneInfo.sceneMonsterList.getAMonsterTemplatePoint(pos)
    this.den = next ?? this.den
    return next
  }

  /** Who stands where nobody can stand asks to be put back first. */
  private canWalk() {
    const { walkTester } = this.selfPlayer.sceneModule
    if (this.selfPlayer.isOnGround) return walkTester.canWalk()
    if (this.frameCount < this.askForGroundFrom) return false
    this.askForGroundFrom = this.frameCount + REST
    walkTester.fixToNearlyCanwalk()
    return false
  }

  /** Whether there is a way; he may stand at its end. The order of a player would end the fight, this does not. */
  private walk(place: Readonly<Point>, stopAtDistance: number, onArrival?: () => void) {
    let isThere = false
    this.selfPlayer.sceneModule.walkTester.doWalk(gameData.currentMapId, place, stopAtDistance, () => {
      isThere = true
      onArrival?.()
    })
    return isThere || this.selfPlayer.isExpected
  }
}
