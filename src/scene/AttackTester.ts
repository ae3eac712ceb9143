import { facade, gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { DirType } from '../data/DirType'
import { EventNames } from '../data/EventNames'
import type { Point } from '../engine/geometry'
import type { SkillItem } from '../features/player/SkillItem'
import { AttackInfo } from './AttackInfo'
import { OUT_OF_REACH_TIP } from './combat/aim'
import type { FighterObjectInfo } from './models/FighterObjectInfo'
import { MonsterInfo } from './models/MonsterInfo'
import type { SceneObjectInfo } from './models/SceneObjectInfo'
import { ScenePlayerInfo } from './models/ScenePlayerInfo'
import { NOT_GATHERING } from './models/SelfScenePlayerInfo'
import { SkillNamePop } from './roles/SkillNamePop'
import type { SceneModule } from './SceneModule'

/** Where the name of a skill is shown: behind the player's back, in pixels from where he stands. */
const SKILL_NAME_OFFSET_RIGHT = 80
const SKILL_NAME_OFFSET_LEFT = -120

/** Decides who can be attacked, sends the attacks of the local player and his pet, and switches automatic fighting. */
export class AttackTester {
  constructor(private readonly sceneModule: SceneModule) {}

  // ---- who can attack whom

  selfCanDoAttack() {
    const self = this.selfPlayer
    return self !== null && !isInSafeArea(self) && self.canAttack()
  }

  /** Whether the local player can attack the target. With `showTip` he is told why he cannot. */
  targetCanBeAttack(target: SceneObjectInfo | null, showTip: boolean): target is FighterObjectInfo {
    if (!target) return false
    if (isInSafeArea(target)) return refuse('目标在安全区域', showTip)
    if (target instanceof ScenePlayerInfo) return this.playerCanBeAttack(target, showTip)
    return target instanceof MonsterInfo && this.monsterCanBeAttack(target, showTip)
  }

  playerCanBeAttack(target: ScenePlayerInfo, showTip: boolean) {
    const self = this.selfPlayer
    if (!self) return false
    if (target === self) return true
    if (!target.canBeAttacked()) return refuse('对象不能被攻击', showTip)
    return this.isFoe(target, showTip)
  }

  /** Whether another player is an enemy of the local player on this map. Invincible players are enemies, too. */
  isFoe(target: ScenePlayerInfo, showTip = false) {
    const { copyTemplateList, mapTemplateList } = gameData.allTemplates
    const copyId = gameData.copyInfo.currentId
    const isPvp =
      copyId > 0 && mapTemplateList.canPvp(gameData.currentMapId) && copyTemplateList.canPvp(copyId)
    if (!isPvp) return refuse('当前场景不能攻击', showTip)
    const hasTeams =
      copyId === copyTemplateList.JIAZUWAR_COPYID || copyId === copyTemplateList.DALUANDOU_COPYID
    if (hasTeams && this.isTeammate(target)) return refuse('同阵营不能攻击', showTip)
    return true
  }

  monsterCanBeAttack(target: MonsterInfo, showTip: boolean) {
    if (!this.selfPlayer) return false
    // A walking monster may cut the corner of a blocked cell.
    if (!target.isWalking && !target.isOnWalkableCell) return refuse(OUT_OF_REACH_TIP, showTip)
    if (!target.canBeAttacked()) return refuse('对象不能被攻击', showTip)
    const hasTeams = gameData.copyInfo.currentId === gameData.allTemplates.copyTemplateList.JIAZUWAR_COPYID
    if (hasTeams && this.isTeammate(target)) return refuse('同阵营不能攻击', showTip)
    return true
  }

  private isTeammate(target: FighterObjectInfo) {
    return target.warState === this.selfPlayer?.warState
  }

  // ---- attacks

  /** Without `targetPos` the skill lands where the target stands. */
  doAttack(skill: SkillItem | null, target: FighterObjectInfo, targetPos?: Readonly<Point> | null) {
    const self = this.selfPlayer
    if (!self || !skill) return
    this.sceneModule.walkTester.doRider(false)
    self.setCollectId(NOT_GATHERING)
    if (skill.template?.commonCD) startCommonCooldown()
    const { x, y } = targetPos ?? target.getPos()
    this.doSkill(skill, target.getObjServerId(), target.getObjType(), x, y, target.getObjId())
    gameData.skillItemList.moveAFKSkillToBack(skill.id)
  }

  /** Shows the attack without waiting for the server, unless the effect of the skill is a flash. */
  doSkill(
    skill: SkillItem | null,
    targetServerId: number,
    targetType: number,
    targetX: number,
    targetY: number,
    targetId: number,
  ) {
    const self = this.selfPlayer
    if (!self || !skill) return
    const { template } = skill
    if (!template?.isFlash()) {
      const aim = { targetId: targetServerId, targetType, skillX: targetX, skillY: targetY }
      self.doAttackBehavior(makeAttack(self, skill, aim))
    }
    if (template?.showSkillName) this.showSkillName(skill.id, self)
    if (template && template.sound > 0) facade.soundManager.playSound(template.sound)
    const { sceneMessageSender } = this.sceneModule
    sceneMessageSender.sendPlayerAttack(targetServerId, targetType, skill.id, targetX, targetY, targetId)
    skill.setLastUseTime(gameData.serverTime.getSystemTime())
    if (this.sceneInfo.getCurrentSkill() === skill) this.sceneInfo.clearCurrentSkill()
  }

  /** The attack of the local player's pet. Without `targetPos` the skill lands where the target stands. */
  petDoAttack(skill: SkillItem, target: FighterObjectInfo, targetPos?: Readonly<Point> | null) {
    const pet = this.sceneInfo.scenePetList.selfPet
    if (!pet) return
    const { x, y } = targetPos ?? target.getPos()
    const targetId = target.getObjId()
    const targetType = target.getObjType()
    pet.doAttackBehavior(makeAttack(pet, skill, { targetId, targetType, skillX: x, skillY: y }))
    const { sceneMessageSender } = this.sceneModule
    sceneMessageSender.sendPetAttack(target.getObjServerId(), targetType, skill.id, x, y, targetId)
    skill.setLastUseTime(gameData.serverTime.getSystemTime())
    gameData.advanceItemList.getItemByType(CommonStaticType.style_Pet)?.moveAFKSkillToBack(skill.id)
  }

  // ---- attacking and automatic fighting

  /** Starts automatic fighting. With `staysInArea` the player waits for respawns here instead of moving on. */
  startAFK(staysInArea = false) {
    if (!this.selfPlayer || !gameData.allTemplates.mapTemplateList.canAFK(gameData.currentMapId)) return
    this.sceneInfo.targeting.startAutoFight(staysInArea)
    sendAFKChange(this.selfPlayer.stateInfo.getAFK())
  }

  stopAFK() {
    if (!this.selfPlayer) return
    this.sceneInfo.targeting.stopFighting()
    sendAFKChange(false)
  }

  /** Attacks the selected target. */
  startAttack() {
    this.sceneInfo.targeting.startAttack()
  }

  stopAttack() {
    this.sceneInfo.targeting.stopFighting()
  }

  private get sceneInfo() {
    return this.sceneModule.sceneInfo
  }

  private get selfPlayer() {
    return this.sceneInfo.scenePlayerList.selfPlayer
  }

  private showSkillName(skillId: number, self: FighterObjectInfo) {
    const { x, y } = self.getPos()
    const offsetX = DirType.isLeft(self.getDir()) ? SKILL_NAME_OFFSET_RIGHT : SKILL_NAME_OFFSET_LEFT
    new SkillNamePop(skillId, { x: x + offsetX, y })
  }
}

/** The edge of a safe area is not safe. */
function isInSafeArea(object: SceneObjectInfo) {
  const map = gameData.allTemplates.mapTemplateList.getMap(gameData.currentMapId)
  return map?.isInSafeArea(object.getPos()) ?? false
}

function refuse(reason: string, showTip: boolean) {
  if (showTip) facade.tipsManager.quickTip.show(reason)
  return false
}

function sendAFKChange(isOn: boolean) {
  const { dispatcher } = facade
  dispatcher.tell(EventNames.playerInfo_afkChange, isOn)
}

/** Whenever one of the skills with a common cooldown is used, the others cannot be used for a moment. */
function startCommonCooldown() {
  for (const skill of gameData.skillItemList.skillList.values()) {
    if (skill.template?.commonCD) skill.setCommonCD()
  }
}

type Aim = Pick<AttackInfo, 'targetId' | 'targetType' | 'skillX' | 'skillY'>

function makeAttack(attacker: FighterObjectInfo, skill: SkillItem, aim: Aim) {
  return Object.assign(new AttackInfo(), {
    attackId: attacker.getObjId(),
    attackType: attacker.getObjType(),
    attackName: attacker.getName(),
    skillId: skill.id,
    skillLevel: skill.level,
    ...aim,
  })
}
