import { gameData } from '../../core/roots'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { Point } from '../../engine/geometry'
import type { AttackInfo } from '../AttackInfo'
import { ShakeStrength } from '../MapShakeBehavior'
import { BlowBehavior, type BlowStep } from './BlowBehavior'
import { findSkillLook, isParticleEffect, isSeen, playParticles } from './skillEffects'

/** Shows how somebody strikes. */
export class AttackBehavior extends BlowBehavior {
  /** Whoever strikes again shows at once what is left of the last blow. */
  override init(attack: AttackInfo) {
    this.showUntil(Number.POSITIVE_INFINITY)
    this.breakOff()
    super.init(attack)
  }

  protected override begin(attack: AttackInfo, skill: SkillTemplateInfo | undefined): BlowStep[] {
    if (!skill) return []
    const target = this.findTarget(attack)
    const { x, y } = this.role.getPos()
    if (target && (target.x !== x || target.y !== y)) this.role.faceToPoint(target)
    if (skill.playAction) this.view?.playAttack()
    return [
      [skill.hitEffectDelay, () => this.showEffect(attack, skill, target)],
      [skill.shakeDelay, () => this.shake(attack, skill)],
    ]
  }

  private findTarget({ skillX, skillY, targetType, targetId }: AttackInfo): Readonly<Point> | undefined {
    if (skillX !== -1 && skillY !== -1) return { x: skillX, y: skillY }
    return this.role.sceneModule.sceneInfo.getAttackableRoleInfo(targetType, targetId)?.getPos()
  }

  /** Only those of many particles start from here; the others are seen where the blow lands. */
  private showEffect(attack: AttackInfo, skill: SkillTemplateInfo, target: Readonly<Point> | undefined) {
    if (!target || !isSeen(attack) || !this.view?.isShown()) return
    const { attackEffect } = findSkillLook(skill, this.role)
    if (isParticleEffect(attackEffect)) {
      playParticles(attackEffect, this.role.getHitPos(), this.role.getPos(), target)
    }
  }

  private shake(attack: AttackInfo, skill: SkillTemplateInfo) {
    const isOwn = attack.attackId === gameData.selfPlayerInfo?.userId
    if (isOwn && skill.isShake) this.role.sceneModule.mapShakeBehavior.init(ShakeStrength.strong)
  }
}
