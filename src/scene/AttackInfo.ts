import { gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import type { BehitRoleInfo } from './BehitRoleInfo'

const { soType_pet, soType_player } = CommonStaticType

/** One attack: the attacker, his skill, the target and all victims. */
export class AttackInfo {
  /** For a pet this is the id of its owner. */
  attackId = 0
  /** One of `CommonStaticType.soType_…`. */
  attackType = 0
  attackName = ''
  /** The attacker's state word after the attack; see `StateInfo`. */
  attackState = 0
  skillId = 0
  skillLevel = 0
  /** The point on the map at which the skill is aimed. If x or y is -1, the skill is aimed at the target. */
  skillX = -1
  skillY = -1
  behitRoles: BehitRoleInfo[] = []
  targetId = 0
  targetType = 0

  /** Whether the local player or his pet attacks. */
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
