import { facade, gameData } from '../../core/roots'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { AttackInfo } from '../AttackInfo'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import type { FighterObjectView } from '../roles/FighterObjectView'

/** The delay of a step that comes after all others. */
export const AFTER_OTHERS = null

/** One visible step of an attack, with its delay in frames. */
export type AttackStep = readonly [delay: number | typeof AFTER_OTHERS, show: () => void]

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
    const longestDelay = Math.max(0, ...steps.map(([delay]) => delay ?? 0))
    const isVisible = skill !== undefined && this.isOnScreen
    for (const [delay, show] of steps) {
      const framesUntilShown = delay === AFTER_OTHERS ? longestDelay + 1 : delay
      if (isVisible) this.steps.add([this.frameCount + framesUntilShown, show])
      else show()
    }
    if (this.steps.size > 0) facade.ticker.addTick(this.tick, this)
  }

  tick() {
    const frame = this.frameCount++
    this.showStepsUntil(this.isOnScreen ? frame : Number.POSITIVE_INFINITY)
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

  /** Shows the start of the attack, and returns the steps that follow later. */
  protected abstract beginSteps(attackInfo: AttackInfo, skill: SkillTemplateInfo | undefined): AttackStep[]

  private get isOnScreen() {
    return Boolean(this.view?.parent)
  }

  protected showStepsUntil(frame: number) {
    for (const step of this.steps) {
      const [showFrame, show] = step
      if (showFrame > frame) continue
      // Removed first, since the fighter may die or attack again while the step is shown.
      this.steps.delete(step)
      show()
    }
  }
}
