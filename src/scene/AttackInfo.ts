import { gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import type { BehitRoleInfo } from './BehitRoleInfo'

const { soType_pet, soType_player } = CommonStaticType

/** One attack: who strikes with which skill, at what, and who is hit. */
export class AttackInfo {
  /** A pet attacks under its master's id. */
  attackId = 0
  /** The kind of scene object. */
  attackType = 0
  attackName = ''
  /** The attacker's state after the attack, bit by bit. */
  attackState = 0
  skillId = 0
  skillLevel = 0
  /** A place on the map; it counts only when neither part is -1. Otherwise the target is where it stands. */
  skillX = -1
  skillY = -1
  behitRoles: BehitRoleInfo[] = []
  targetId = 0
  targetType = 0

  /** Whether the own player or the own pet strikes. */
  get attackIsSelf() {
    const canBeSelf = this.attackType === soType_player || this.attackType === soType_pet
    return canBeSelf && this.attackId === gameData.selfPlayerInfo?.userId
  }

  get behitIsSelf() {
    return this.behitRoles.some(role => role.behitIsSelf)
  }

  get attackIsPet() {
    return this.attackType === soType_pet
  }

  getBehitRoleInfo(type: number, id: number) {
    return this.behitRoles.find(role => role.behitType === type && role.behitId === id) ?? null
  }
}
