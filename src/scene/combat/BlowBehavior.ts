import { facade, gameData } from '../../core/roots'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { AttackInfo } from '../AttackInfo'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'
import type { FighterObjectView } from '../roles/FighterObjectView'

/** Something to see of a blow, at the frame that the skill names; with null it comes when the others are over. */
export type BlowStep = readonly [delay: number | null, show: () => void]

/**
 * Plays one side of a blow. Each step is shown exactly once: in its time, or at once when the blow is cut short by the
 * next one.
 */
export abstract class BlowBehavior {
  protected view: FighterObjectView | undefined
  private steps: (BlowStep | null)[] = []
  private lastDelay = 0
  private tickCount = 0

  constructor(protected readonly role: FighterObjectInfo) {}

  /** Who is not on the screen, or uses a skill that nobody knows, is done with it at once. */
  init(attackInfo: AttackInfo) {
    this.end()
    this.view = this.role.sceneModule.getView(this.role)
    const skill = gameData.allTemplates.skillTemplateList.getSkill(attackInfo.skillId)
    this.steps = this.begin(attackInfo, skill)
    this.lastDelay = Math.max(0, ...this.steps.map(step => step?.[0] ?? 0))
    this.tickCount = 0
    if (skill && this.view?.parent) facade.ticker.addTick(this.tick, this)
    else this.end()
  }

  tick() {
    if (!this.view?.parent || this.tickCount > this.lastDelay) {
      this.end()
      return
    }
    const now = this.tickCount++
    for (let i = 0; i < this.steps.length; i++) if (this.steps[i]?.[0] === now) this.showStep(i)
  }

  /** Nothing more of it is shown. */
  breakOff() {
    this.steps = []
    this.end()
  }

  dispose() {
    this.breakOff()
  }

  /** What happens at once, and the steps that follow. */
  protected abstract begin(attackInfo: AttackInfo, skill: SkillTemplateInfo | undefined): BlowStep[]

  private end() {
    facade.ticker.removeTick(this.tick, this)
    for (let i = 0; i < this.steps.length; i++) this.showStep(i)
    this.steps = []
    this.view = undefined
  }

  private showStep(index: number) {
    const step = this.steps[index]
    this.steps[index] = null
    step?.[1]()
  }
}
