import { facade, gameData } from '../../core/roots'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { Point } from '../../engine/geometry'
import type { AttackInfo } from '../AttackInfo'
import { ShakeStrength } from '../MapShakeBehavior'
import { type AttackStep, AttackTimeline } from './AttackTimeline'
import { areEffectsShown, findSkillWithEffects, isParticleEffect, playParticles } from './skillEffects'

/** Shows a fighter's attack: the animation, the skill's particles and the camera shake. */
export class AttackBehavior extends AttackTimeline {
  /** When the next attack begins, the remaining steps of the previous one are shown at once. */
  override init(attack: AttackInfo) {
    this.showStepsUntil(Number.POSITIVE_INFINITY)
    this.cancel()
    super.init(attack)
  }

  protected override beginSteps(attack: AttackInfo, skill: SkillTemplateInfo | undefined): AttackStep[] {
    if (!skill) return []
    const targetPos = this.findTargetPos(attack)
    const isElsewhere = targetPos && !facade.stringUtils.pointsEqual(targetPos, this.role.getPos())
    if (isElsewhere) this.role.faceToPoint(targetPos)
    if (skill.playAction) this.view?.playAttack()
    return [
      [skill.hitEffectDelay, () => this.showEffect(attack, skill, targetPos)],
      [skill.shakeDelay, () => this.shakeMap(attack, skill)],
    ]
  }

  private findTargetPos({ skillX, skillY, targetType, targetId }: AttackInfo): Readonly<Point> | undefined {
    if (skillX !== -1 && skillY !== -1) return { x: skillX, y: skillY }
    return this.role.sceneModule.sceneInfo.getAttackableRoleInfo(targetType, targetId)?.getPos()
  }

  /** Shows only particle effects. All others are shown on the victim, by `BehitBehavior`. */
  private showEffect(attack: AttackInfo, skill: SkillTemplateInfo, targetPos: Readonly<Point> | undefined) {
    if (!targetPos || !areEffectsShown(attack) || !this.view?.isShown()) return
    const { attackEffect } = findSkillWithEffects(skill, this.role)
    if (isParticleEffect(attackEffect)) {
      playParticles(attackEffect, this.role.getHitPos(), this.role.getPos(), targetPos)
    }
  }

  private shakeMap(attack: AttackInfo, skill: SkillTemplateInfo) {
    const isOwn = attack.attackId === gameData.selfPlayerInfo?.userId
    if (isOwn && skill.isShake) this.role.sceneModule.mapShakeBehavior.init(ShakeStrength.strong)
  }
}
