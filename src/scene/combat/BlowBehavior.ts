import { facade, gameData } from '../../core/roots'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { AttackInfo } from '../AttackInfo'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import type { FighterObjectView } from '../roles/FighterObjectView'

/** Something to see of a blow, at the frame that the skill names; with null it comes when the others are over. */
export type BlowStep = readonly [delay: number | null, show: () => void]

/** Plays one side of blows. Each step is shown exactly once, in its time, also while several blows meet. */
export abstract class BlowBehavior {
  protected view: FighterObjectView | undefined
  private readonly steps = new Set<readonly [frame: number, show: () => void]>()
  private frameCount = 0

  constructor(protected readonly role: FighterObjectInfo) {}

  /** Who is not on the screen, or uses a skill that nobody knows, is done with it at once. */
  init(attackInfo: AttackInfo) {
    this.view = this.role.sceneModule.getView(this.role)
    const skill = gameData.allTemplates.skillTemplateList.getSkill(attackInfo.skillId)
    const steps = this.begin(attackInfo, skill)
    const end = Math.max(0, ...steps.map(([delay]) => delay ?? 0)) + 1
    for (const [delay, show] of steps) {
      if (skill && this.view?.parent) this.steps.add([this.frameCount + (delay ?? end), show])
      else show()
    }
    if (this.steps.size > 0) facade.ticker.addTick(this.tick, this)
  }

  tick() {
    this.showUntil(this.view?.parent ? this.frameCount++ : Number.POSITIVE_INFINITY)
    if (this.steps.size === 0) this.breakOff()
  }

  /** Nothing more of it is shown. */
  breakOff() {
    facade.ticker.removeTick(this.tick, this)
    this.steps.clear()
    this.frameCount = 0
    this.view = undefined
  }

  dispose() {
    this.breakOff()
  }

  /** What happens at once, and the steps that follow. */
  protected abstract begin(attackInfo: AttackInfo, skill: SkillTemplateInfo | undefined): BlowStep[]

  protected showUntil(frame: number) {
    for (const step of this.steps) {
      const [due, show] = step
      if (due <= frame && this.steps.delete(step)) show()
    }
  }
}
