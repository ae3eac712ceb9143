import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { AttackInfo } from '../AttackInfo'
import { BehitRoleInfo } from '../BehitRoleInfo'
import { BloodBehavior } from '../combat/BloodBehavior'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import { MonsterInfo } from '../models/MonsterInfo'
import { ScenePlayerInfo } from '../models/ScenePlayerInfo'
import { HitType } from '../roles/BloodNumber'
import type { SceneModule } from '../SceneModule'
import { AttackRecord, BuffStateRecord, type VictimRecord } from './sceneRecords'

/** Handles the server's messages about attacks, HP and buffs. */
export class CombatMessages {
  constructor(private readonly sceneModule: SceneModule) {}

  targetAttackReturn(bytes: ByteArray) {
    if (!this.sceneInfo.scenePlayerList.selfPlayer) return
    const { victims, ...values } = new AttackRecord().readFrom(bytes)
    const attack = Object.assign(new AttackInfo(), values)
    const attacker = this.showAndGetFighter(attack.attackType, attack.attackId)
    attack.attackName = attacker?.getName() ?? ''
    if (attacker && !attack.attackIsSelf) endWalk(attacker)
    if (!isAlreadyShown(attack)) attacker?.doAttackBehavior(attack)
    attacker?.setServerState(attack.attackState)
    attack.behitRoles = victims.map(victim => this.applyHits(victim))
    for (const { type, id } of victims) this.findRole(type, id)?.doBehitBehavior(attack)
  }

  serverStateReturn(bytes: ByteArray) {
    const id = bytes.readNumber()
    const type = bytes.readByte()
    const serverState = bytes.readUInt()
    this.findRole(type, id)?.setServerState(serverState)
  }

  /** HP may also change without an attack. */
  targetUpdateBloodReturn(bytes: ByteArray) {
    const type = bytes.readByte()
    const id = bytes.readNumber()
    const showsNumber = bytes.readBoolean()
    const hp = bytes.readNumber()
    const maxHp = bytes.readNumber()
    const role = this.findRole(type, id)
    if (!role) return
    if (showsNumber && role === this.sceneInfo.scenePlayerList.selfPlayer) {
      const change = hp - role.getHp()
      const hitType = change < 0 ? HitType.taken : HitType.healed
      new BloodBehavior(role).init([change], [CommonStaticType.attackResult_common], hitType)
    }
    role.setHP(hp, maxHp)
  }

  buffStateUpdateReturn(bytes: ByteArray) {
    const { type, id, states } = new BuffStateRecord().readFrom(bytes)
    console.log('收到buff状态更新', states.length)
    const role = this.findRole(type, id)
    if (!role) return
    const wasRooted = !role.buffInfo.getCanMove()
    role.buffInfo.replaceBuffStates(states)
    const isRooted = !role.buffInfo.getCanMove()
    const isSelf = role === this.sceneInfo.scenePlayerList.selfPlayer
    const { walkTester } = this.sceneModule
    if (isRooted && role.isWalking) {
      if (isSelf) walkTester.postponeCurrentWalk()
      role.stand()
    }
    if (isSelf && wasRooted && !isRooted) walkTester.startPostponedWalk()
  }

  playerJumpReturn(bytes: ByteArray) {
    const id = bytes.readNumber()
    const type = bytes.readByte()
    const jumpType = bytes.readByte()
    const place = { x: bytes.readShort(), y: bytes.readShort() }
    const view = this.sceneModule.getAttackableRole(type, id)
    if (view) view.doJump(place, jumpType)
    else this.findRole(type, id)?.teleport(place)
  }

  /** A text that is shown to all players on the map. */
  sceneWordReturn(bytes: ByteArray) {
    facade.tipsManager.quickTip.showScene(facade.descriptTable.getDescript(bytes.readInt()))
  }

  /** How many enemies the player has killed in a row (连斩). */
  lianZhanReturn(bytes: ByteArray) {
    const { dispatcher } = facade
    dispatcher.tell(EventNames.common_showLianzhanView, bytes.readShort())
  }

  private get sceneInfo() {
    return this.sceneModule.sceneInfo
  }

  private findRole(type: number, id: number) {
    return this.sceneInfo.getAttackableRoleInfo(type, id)
  }

  /** Monsters and players appear one by one. Those who fight appear at once, since nobody should fight or die unseen. */
  private showAndGetFighter(type: number, id: number) {
    const role = this.findRole(type, id)
    const { sceneMonsterList, scenePlayerList } = this.sceneInfo
    if (role instanceof MonsterInfo) sceneMonsterList.showNow(role)
    else if (role instanceof ScenePlayerInfo) scenePlayerList.showNow(role)
    return role
  }

  /** Sets the victim's HP, and returns what the attack has done to it. A victim without hits keeps its HP. */
  private applyHits(record: VictimRecord) {
    const role = this.showAndGetFighter(record.type, record.id)
    const victim = makeVictim(record, role)
    if (record.hits.length > 0) role?.setHP(victim.currentHp, role.getMaxHp())
    return victim
  }
}

/** The server sends the HP that each hit leaves. The victim's HP before the attack gives the change by the first hit. */
function makeVictim(record: VictimRecord, role: FighterObjectInfo | undefined) {
  const victim = Object.assign(new BehitRoleInfo(), {
    behitId: record.id,
    behitType: record.type,
    behitName: role?.getName() ?? '',
    currentHp: role?.getHp() ?? 0,
    hitBackPos: record.hitBackPos,
    serverState: record.serverState,
  })
  for (const { hp, result } of record.hits) {
    const change = role ? hp - victim.currentHp : 0
    victim.dHps.push(change)
    victim.behitResult.push(result)
    victim.currentHp = hp
  }
  return victim
}

/** The local player's attacks were shown when he made them. Only skills with a flash wait for the server's message. */
function isAlreadyShown({ attackIsSelf, skillId }: AttackInfo) {
  return attackIsSelf && !gameData.allTemplates.skillTemplateList.getSkill(skillId)?.isFlash()
}

/**
 * Moves an attacker to the end of his path. Fighters stand still while they attack, but after a network delay a figure
 * may still be walking, and would slide along in its attack pose.
 */
function endWalk(attacker: FighterObjectInfo) {
  if (attacker.isWalking) attacker.teleport({ ...attacker.pathTarget })
}
