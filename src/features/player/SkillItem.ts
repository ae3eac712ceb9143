import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'

/** One skill of the own player with its cooldown, in milliseconds of the server's clock. */
export class SkillItem extends EventDispatcher {
  id = 0
  level = 0
  /** Missing for a skill that the skill table does not know, which can never be used. */
  template: SkillTemplateInfo | null = null
  lastUseTime = 0

  setSkill(id: number) {
    this.id = id
    this.template = gameData.allTemplates.skillTemplateList.getSkill(id) ?? null
  }

  setLastUseTime(time: number) {
    if (this.lastUseTime === time) return
    this.lastUseTime = time
    const left = this.getLeftCD()
    if (left > 0) this.tell(EventNames.playerInfo_skillCD, left)
  }

  /** A use that lies in the future was noted by another clock, and is over. */
  getLeftCD() {
    const cd = this.getCD()
    const left = cd - (gameData.serverTime.getSystemTime() - this.lastUseTime)
    return left > 0 && left <= Math.max(cd, gameData.commonCD) ? left : 0
  }

  isInCD() {
    return this.getLeftCD() > 0
  }

  getCanUse() {
    return this.template !== null && !this.isInCD()
  }

  /** Whether automatic fighting may use it now. */
  getCanAFKUse() {
    return this.getCanAFKUseWithoutCD() && this.getCanUse()
  }

  getCanAFKUseWithoutCD() {
    return this.template?.isAFKUse ?? false
  }

  isMaxLevel() {
    return this.level >= (this.template?.totalLevel ?? 0)
  }

  /** Another skill was used: this one rests for a moment too, unless it has longer to wait anyway. */
  setCommonCD() {
    if (this.getLeftCD() >= gameData.commonCD) return
    this.lastUseTime = gameData.serverTime.getSystemTime() - this.getCD() + gameData.commonCD
  }

  private getCD() {
    return this.template?.cd ?? 0
  }
}
