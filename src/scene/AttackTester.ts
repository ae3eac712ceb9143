import { facade, gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { DirType } from '../data/DirType'
import { EventNames } from '../data/EventNames'
import type { Point } from '../engine/geometry'
import type { SkillItem } from '../features/player/SkillItem'
import { AttackInfo } from './AttackInfo'
import { OUT_OF_REACH } from './combat/aim'
import type { FighterObjectInfo } from './models/FighterObjectInfo'
import { MonsterInfo } from './models/MonsterInfo'
import type { SceneObjectInfo } from './models/SceneObjectInfo'
import { ScenePlayerInfo } from './models/ScenePlayerInfo'
import { SkillNamePop } from './roles/SkillNamePop'
import type { SceneModule } from './SceneModule'

/** Judges who may fight whom, strikes for the own player and his pet, and switches his fighting on and off. */
export class AttackTester {
  constructor(private readonly sceneModule: SceneModule) {}

  // ---- may he?

  selfCanDoAttack() {
    const self = this.selfPlayer
    return self !== null && !isInSafeArea(self) && self.canAttack()
  }

  /** With `showTip` the player reads why not. */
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
    return target.canBeAttacked() ? this.isFoe(target, showTip) : refuse('对象不能被攻击', showTip)
  }

  /** Whether the two fight each other here, also while nothing can hurt him. */
  isFoe(target: ScenePlayerInfo, showTip = false) {
    const { copyTemplateList, mapTemplateList } = gameData.allTemplates
    const copyId = gameData.copyInfo.currentId
    const isBattle =
      copyId > 0 && mapTemplateList.canPvp(gameData.currentMapId) && copyTemplateList.canPvp(copyId)
    if (!isBattle) return refuse('当前场景不能攻击', showTip)
    const { JIAZUWAR_COPYID, DALUANDOU_COPYID } = copyTemplateList
    const hasCamps = copyId === JIAZUWAR_COPYID || copyId === DALUANDOU_COPYID
    return !(hasCamps && target.warState === this.selfPlayer?.warState) || refuse('同阵营不能攻击', showTip)
  }

  monsterCanBeAttack(target: MonsterInfo, showTip: boolean) {
    const self = this.selfPlayer
    if (!self) return false
    // On its way it may touch the corner of a rock.
    if (!target.isWalking && !target.isOnGround) return refuse(OUT_OF_REACH, showTip)
    if (!target.canBeAttacked()) return refuse('对象不能被攻击', showTip)
    const hasCamps = gameData.copyInfo.currentId === gameData.allTemplates.copyTemplateList.JIAZUWAR_COPYID
    return !(hasCamps && target.warState === self.warState) || refuse('同阵营不能攻击', showTip)
  }

  // ---- blows

  /** Without a point it lands where the target stands. */
  doAttack(skill: SkillItem | null, target: FighterObjectInfo, targetPos?: Readonly<Point> | null) {
    const self = this.selfPlayer
    if (!self || !skill) return
    this.sceneModule.walkTester.doRider(false, false)
    self.setCollectId(-1)
    const { skillItemList } = gameData
    if (skill.template?.commonCD) {
      for (const other of skillItemList.skillList.values()) if (other.template?.commonCD) other.setCommonCD()
    }
    const { x, y } = targetPos ?? target.getPos()
    this.doSkill(skill, target.getObjServerId(), target.getObjType(), x, y, target.getObjId())
    skillItemList.moveAFKSkillToBack(skill.id)
  }

  /** Shows the blow at once, unless it is a flash: that waits for the server's answer. */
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
      self.doAttackBehavior(makeAttack(self, skill, targetServerId, targetType, targetX, targetY))
    }
    if (template?.showSkillName) this.showSkillName(skill.id, self)
    if (template && template.sound > 0) facade.soundManager.playSound(template.sound)
    const { sceneMessageSender } = this.sceneModule
    sceneMessageSender.sendPlayerAttack(targetServerId, targetType, skill.id, targetX, targetY, targetId)
    skill.setLastUseTime(gameData.serverTime.getSystemTime())
    if (this.sceneInfo.getCurrentSkill() === skill) this.sceneInfo.clearCurrentSkill()
  }

  petDoAttack(skill: SkillItem, target: FighterObjectInfo, targetPos?: Readonly<Point> | null) {
    const pet = this.sceneInfo.scenePetList.selfPet
    if (!pet) return
    const { x, y } = targetPos ?? target.getPos()
    const [serverId, type, id] = [target.getObjServerId(), target.getObjType(), target.getObjId()]
    pet.doAttackBehavior(makeAttack(pet, skill, id, type, x, y))
    this.sceneModule.sceneMessageSender.sendPetAttack(serverId, type, skill.id, x, y, id)
    skill.setLastUseTime(gameData.serverTime.getSystemTime())
    gameData.advanceItemList.getItemByType(CommonStaticType.style_Pet)?.moveAFKSkillToBack(skill.id)
  }

  // ---- fighting goes on by itself

  /** He looks for enemies by himself; who was sent to them waits there until they come back. */
  startAFK(isSent = false) {
    if (!this.selfPlayer || !gameData.allTemplates.mapTemplateList.canAFK(gameData.currentMapId)) return
    this.sceneInfo.fightOrder.hunt(isSent)
    tellAFK(this.selfPlayer.stateInfo.getAFK())
  }

  stopAFK() {
    if (!this.selfPlayer) return
    this.sceneInfo.fightOrder.rest()
    tellAFK(false)
  }

  /** He strikes whom he has chosen. */
  startAttack() {
    this.sceneInfo.fightOrder.strike()
  }

  stopAttack() {
    this.sceneInfo.fightOrder.rest()
  }

  private get sceneInfo() {
    return this.sceneModule.sceneInfo
  }

  private get selfPlayer() {
    return this.sceneInfo.scenePlayerList.selfPlayer
  }

  /** Beside the player, on the side to which he does not look. */
  private showSkillName(skillId: number, self: FighterObjectInfo) {
    const { x, y } = self.getPos()
    new SkillNamePop(skillId, { x: x + (DirType.isLeft(self.getDir()) ? 80 : -120), y })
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

function tellAFK(isOn: boolean) {
  const { dispatcher } = facade
  dispatcher.tell(EventNames.playerInfo_afkChange, isOn)
}

function makeAttack(
  attacker: FighterObjectInfo,
  skill: SkillItem,
  targetId: number,
  targetType: number,
  skillX: number,
  skillY: number,
) {
  return Object.assign(new AttackInfo(), {
    attackId: attacker.getObjId(),
    attackType: attacker.getObjType(),
    attackName: attacker.getName(),
    skillId: skill.id,
    skillLevel: skill.level,
    targetId,
    targetType,
    skillX,
    skillY,
  })
}
