import { facade } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { DirType } from '../../data/DirType'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { AttackInfo } from '../AttackInfo'
import type { BehitRoleInfo } from '../BehitRoleInfo'
import { ShakeStrength } from '../MapShakeBehavior'
import { HitType } from '../roles/BloodNumber'
import type { FighterObjectView } from '../roles/FighterObjectView'
import { AFTER_OTHERS, type AttackStep, AttackTimeline } from './AttackTimeline'
import { BloodBehavior } from './BloodBehavior'
import { JumpType } from './JumpBehavior'
import {
  areEffectsShown,
  findSkillWithEffects,
  isParticleEffect,
  playFrameEffect,
  playParticles,
} from './skillEffects'

const FLASH_TICKS = 12
/** How far a killed monster is thrown, in pixels. */
const KNOCK_AWAY_DISTANCE = 200

/** Shows a fighter being hit: flash, effects, damage numbers and knockback. */
export class BehitBehavior extends AttackTimeline {
  private flashingView: FighterObjectView | undefined
  private flashTicksLeft = 0
  private isKnockedAway = false

  override dispose() {
    facade.ticker.removeTick(this.flashTick, this)
    this.flashingView = undefined
    super.dispose()
  }

  protected override beginSteps(attack: AttackInfo, skill: SkillTemplateInfo | undefined): AttackStep[] {
    const victim = attack.getBehitRoleInfo(this.role.getObjType(), this.role.getObjId())
    if (!victim) return []
    this.role.setServerState(victim.serverState)
    const isKilled = this.role.stateInfo.getIsDead() || this.role.getHp() <= 0
    // A skill that is not in the table shows nothing, but the victim is still knocked back.
    if (!skill) return [[AFTER_OTHERS, () => this.knockBack(victim)]]
    return [
      [AFTER_OTHERS, () => this.showReaction(attack, victim, isKilled)],
      [skill.behitEffectDelay, () => this.showEffect(attack, skill)],
      [skill.bloodDelay, () => this.showDamageNumbers(attack, victim)],
      [skill.hitBackDelay, () => this.knockBack(victim)],
      [skill.shakeDelay, () => this.shakeMap(victim, skill)],
    ]
  }

  private showReaction(attack: AttackInfo, victim: BehitRoleInfo, isKilled: boolean) {
    const { role, view } = this
    if (isKilled) this.knockAway(attack)
    else if (view) {
      view.playBehit()
      view.doShake()
      this.flash(view)
    }
    if (victim.behitIsSelf) role.sceneModule.sceneInfo.targeting.selectAttacker(this.findAttacker(attack))
  }

  /** A monster killed by the local player or his pet is thrown away from the attacker, only once. */
  private knockAway(attack: AttackInfo) {
    const attacker = this.findAttacker(attack)
    const isMonster = this.role.getObjType() === CommonStaticType.soType_monster
    if (!isMonster || !attacker || !attack.attackIsSelf || this.isKnockedAway) return
    this.isKnockedAway = true
    const { x, y } = this.role.getPos()
    const angle = DirType.getRadian(attacker.getPos(), this.role.getPos())
    const place = {
      x: x + Math.cos(angle) * KNOCK_AWAY_DISTANCE,
      y: y + Math.sin(angle) * KNOCK_AWAY_DISTANCE,
    }
    this.role.sceneModule.jumpTester.otherDoJump(this.role, place, JumpType.knockAway)
  }

  private flash(view: FighterObjectView) {
    this.flashingView = view
    this.flashTicksLeft = FLASH_TICKS
    view.setCharacterColor(ColorType.behitWhite)
    facade.ticker.addTick(this.flashTick, this)
  }

  private flashTick() {
    if (--this.flashTicksLeft > 0) return
    facade.ticker.removeTick(this.flashTick, this)
    this.flashingView?.setCharacterColor(null)
    this.flashingView = undefined
  }

  private showEffect(attack: AttackInfo, skill: SkillTemplateInfo) {
    const attacker = this.findAttacker(attack)
    if (!attacker || !this.view || !areEffectsShown(attack)) return
    if (!this.role.sceneModule.getView(attacker)?.isShown()) return
    const { behitEffect } = findSkillWithEffects(skill, attacker)
    const place = this.role.getHitPos()
    if (isParticleEffect(behitEffect)) playParticles(behitEffect, place, attacker.getHitPos(), place)
    else if (behitEffect > 0) playFrameEffect(behitEffect, place)
  }

  /** Shown only for attacks by the local player or his pet, and for attacks on him. */
  private showDamageNumbers(attack: AttackInfo, victim: BehitRoleInfo) {
    const hitType = findHitType(attack, victim)
    if (hitType === null || victim.dHps.length === 0) return
    new BloodBehavior(this.role).init(victim.dHps, victim.behitResult, hitType)
  }

  private knockBack({ hitBackPos }: BehitRoleInfo) {
    if (hitBackPos) this.role.sceneModule.jumpTester.otherDoJump(this.role, hitBackPos, JumpType.hitBack)
  }

  private shakeMap(victim: BehitRoleInfo, skill: SkillTemplateInfo) {
    if (victim.behitIsSelf && skill.isShake) this.role.sceneModule.mapShakeBehavior.init(ShakeStrength.strong)
  }

  private findAttacker({ attackType, attackId }: AttackInfo) {
    return this.role.sceneModule.sceneInfo.getAttackableRoleInfo(attackType, attackId)
  }
}

/** Null for a fight that does not concern the local player. */
function findHitType(attack: AttackInfo, victim: BehitRoleInfo) {
  if (attack.attackIsSelf) return attack.attackIsPet ? HitType.dealtByPet : HitType.dealt
  return victim.behitIsSelf ? HitType.taken : null
}
