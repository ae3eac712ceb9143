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

  getLeftCD() {
    return Math.max(0, this.getCD() - this.getPassedTime())
  }

  isInCD() {
    return this.getPassedTime() < this.getCD()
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
    const time = gameData.serverTime.getSystemTime() - this.getCD() + gameData.commonCD
    this.lastUseTime = Math.max(this.lastUseTime, time)
  }

  private getCD() {
    return this.template?.cd ?? 0
  }

  private getPassedTime() {
    return gameData.serverTime.getSystemTime() - this.lastUseTime
  }
}
