import { facade, gameData } from '../../core/roots'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { AttackInfo } from '../AttackInfo'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import type { FighterObjectView } from '../roles/FighterObjectView'

/** One visible step of an attack, with its delay in frames. A step with the delay null comes after all others. */
export type AttackStep = readonly [delay: number | null, show: () => void]

/** Plays the visible steps of attacks, each exactly once and on its frame, also when several attacks overlap. */
export abstract class AttackTimeline {
  protected view: FighterObjectView | undefined
  private readonly steps = new Set<readonly [frame: number, show: () => void]>()
  private frameCount = 0

  constructor(protected readonly role: FighterObjectInfo) {}

  /** If the fighter is not on the screen, or the skill is not in the table, all steps run at once. */
  init(attackInfo: AttackInfo) {
    this.view = this.role.sceneModule.getView(this.role)
    const skill = gameData.allTemplates.skillTemplateList.getSkill(attackInfo.skillId)
    const steps = this.beginSteps(attackInfo, skill)
    const end = Math.max(0, ...steps.map(([delay]) => delay ?? 0)) + 1
    for (const [delay, show] of steps) {
      if (skill && this.view?.parent) this.steps.add([this.frameCount + (delay ?? end), show])
      else show()
    }
    if (this.steps.size > 0) facade.ticker.addTick(this.tick, this)
  }

  tick() {
    this.showStepsUntil(this.view?.parent ? this.frameCount++ : Number.POSITIVE_INFINITY)
    if (this.steps.size === 0) this.cancel()
  }

  /** Drops all steps that have not been shown yet. */
  cancel() {
    facade.ticker.removeTick(this.tick, this)
    this.steps.clear()
    this.frameCount = 0
    this.view = undefined
  }

  dispose() {
    this.cancel()
  }

  /** Does what happens at once, and returns the steps that follow. */
  protected abstract beginSteps(attackInfo: AttackInfo, skill: SkillTemplateInfo | undefined): AttackStep[]

  protected showStepsUntil(frame: number) {
    for (const step of this.steps) {
      const [due, show] = step
      if (due <= frame && this.steps.delete(step)) show()
    }
  }
}
