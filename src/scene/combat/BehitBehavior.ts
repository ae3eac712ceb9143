import { facade } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { AttackInfo } from '../AttackInfo'
import type { BehitRoleInfo } from '../BehitRoleInfo'
import { ShakeStrength } from '../MapShakeBehavior'
import { HitType } from '../roles/BloodNumber'
import type { FighterObjectView } from '../roles/FighterObjectView'
import { BloodBehavior } from './BloodBehavior'
import { BlowBehavior, type BlowStep } from './BlowBehavior'
import { JumpType } from './JumpBehavior'
import { findSkillLook, isParticleEffect, isSeen, playParticles } from './skillEffects'

const { soType_monster, source_neverClear } = CommonStaticType

/** As `LayerManager.getBatchNodeByType` counts. */
const BEHIT_EFFECTS = 5
const FLASH_TICKS = 12
/** How far a slain monster flies. */
const KNOCK_DISTANCE = 200

/** Shows how somebody is hit. */
export class BehitBehavior extends BlowBehavior {
  private flashing: FighterObjectView | undefined
  private flashTicksLeft = 0
  private isThrown = false

  override dispose() {
    facade.ticker.removeTick(this.flashTick, this)
    this.flashing = undefined
    super.dispose()
  }

  protected override begin(attack: AttackInfo, skill: SkillTemplateInfo | undefined): BlowStep[] {
    const victim = attack.getBehitRoleInfo(this.role.getObjType(), this.role.getObjId())
    if (!victim) return []
    this.role.setServerState(victim.serverState)
    const isSlain = this.role.stateInfo.getIsDead() || this.role.getHp() <= 0
    // Where he is does not depend on what is seen of the blow.
    if (!skill) return [[null, () => this.hitBack(victim)]]
    return [
      [null, () => this.react(attack, victim, isSlain)],
      [skill.behitEffectDelay, () => this.showEffect(attack, skill)],
      [skill.bloodDelay, () => this.showBlood(attack, victim)],
      [skill.hitBackDelay, () => this.hitBack(victim)],
      [skill.shakeDelay, () => this.shake(victim, skill)],
    ]
  }

  private react(attack: AttackInfo, victim: BehitRoleInfo, isSlain: boolean) {
    const { role, view } = this
    if (isSlain) this.knockAway(attack)
    else if (view) {
      view.playBehit()
      view.doShake()
      this.flash(view)
    }
    if (victim.behitIsSelf) role.sceneModule.sceneInfo.fightOrder.turnTo(this.findAttacker(attack))
  }

  /** A slain monster flies away from who slew it, however many blows still meet it. */
  private knockAway(attack: AttackInfo) {
    const attacker = this.findAttacker(attack)
    if (this.isThrown || !attacker || !attack.attackIsSelf || this.role.getObjType() !== soType_monster)
      return
    this.isThrown = true
    const { x, y } = this.role.getPos()
    const from = attacker.getPos()
    const angle = Math.atan2(y - from.y, x - from.x)
    const place = { x: x + Math.cos(angle) * KNOCK_DISTANCE, y: y + Math.sin(angle) * KNOCK_DISTANCE }
    this.role.sceneModule.jumpTester.otherDoJump(this.role, place, JumpType.knockAway)
  }

  private flash(view: FighterObjectView) {
    this.flashing = view
    this.flashTicksLeft = FLASH_TICKS
    view.setCharacterColor(ColorType.behitWhite)
    facade.ticker.addTick(this.flashTick, this)
  }

  private flashTick() {
    if (--this.flashTicksLeft > 0) return
    facade.ticker.removeTick(this.flashTick, this)
    this.flashing?.setCharacterColor(null)
    this.flashing = undefined
  }

  private showEffect(attack: AttackInfo, skill: SkillTemplateInfo) {
    const attacker = this.findAttacker(attack)
    if (!attacker || !this.view || !isSeen(attack)) return
    if (!this.role.sceneModule.getView(attacker)?.isShown()) return
    const { behitEffect } = findSkillLook(skill, attacker)
    const place = this.role.getHitPos()
    if (isParticleEffect(behitEffect)) playParticles(behitEffect, place, attacker.getHitPos(), place)
    else if (behitEffect > 0) {
      const effect = facade.effectManager.create(
        behitEffect,
        true,
        place,
        true,
        null,
        false,
        source_neverClear,
      )
      effect?.addTo(facade.layerManager.getBatchNodeByType(effect.getPath(), BEHIT_EFFECTS)).play()
    }
  }

  /** Only in what concerns the own player. */
  private showBlood(attack: AttackInfo, { behitIsSelf, dHps, behitResult }: BehitRoleInfo) {
    if (dHps.length === 0) return
    const blood = new BloodBehavior(this.role)
    if (attack.attackIsSelf) {
      blood.init(dHps, behitResult, attack.attackIsPet ? HitType.dealtByPet : HitType.dealt)
    } else if (behitIsSelf) blood.init(dHps, behitResult, HitType.taken)
  }

  private hitBack({ hitBackPos }: BehitRoleInfo) {
    if (hitBackPos) this.role.sceneModule.jumpTester.otherDoJump(this.role, hitBackPos, JumpType.hitBack)
  }

  private shake(victim: BehitRoleInfo, skill: SkillTemplateInfo) {
    if (victim.behitIsSelf && skill.isShake) this.role.sceneModule.mapShakeBehavior.init(ShakeStrength.strong)
  }

  private findAttacker({ attackType, attackId }: AttackInfo) {
    return this.role.sceneModule.sceneInfo.getAttackableRoleInfo(attackType, attackId)
  }
}
