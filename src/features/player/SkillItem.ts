import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'

/** A skill of the local player and its cooldown (CD). All times are in server milliseconds. */
export class SkillItem extends EventDispatcher {
  id = 0
  level = 0
  /** Null for a skill that the skill table does not know. It can never be used. */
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

  /** The cooldown that is left. If `lastUseTime` is in the future, a clock was wrong, and there is no cooldown. */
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

  /** Whether automatic fighting (AFK) can use the skill now. */
  getCanAFKUse() {
    return this.getCanAFKUseWithoutCD() && this.getCanUse()
  }

  /** Whether automatic fighting uses the skill at all. */
  getCanAFKUseWithoutCD() {
    return this.template?.isAFKUse ?? false
  }

  isMaxLevel() {
    return this.level >= (this.template?.totalLevel ?? 0)
  }

  /** Called when the player uses another skill: starts a short cooldown, unless a longer one is still running. */
  setCommonCD() {
    if (this.getLeftCD() >= gameData.commonCD) return
    this.lastUseTime = gameData.serverTime.getSystemTime() - this.getCD() + gameData.commonCD
  }

  private getCD() {
    return this.template?.cd ?? 0
  }
}
