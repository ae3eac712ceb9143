import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { DirType } from '../../data/DirType'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { AttackInfo } from '../AttackInfo'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'

/** Effects with these numbers are made of many particles. */
const FIRST_PARTICLE_EFFECT = 9000
const LAST_PARTICLE_EFFECT = 10000

/** Where many fight, other players' effects would hide everything. */
export function isSeen(attack: AttackInfo) {
  return attack.attackIsSelf || attack.attackType === CommonStaticType.soType_monster
}

/** A god weapon changes how skills look. */
export function findSkillLook(skill: SkillTemplateInfo, attacker: FighterObjectInfo) {
  const { skillTemplateList } = gameData.allTemplates
  const id = skillTemplateList.getChangeSkillId(skill.templateId, attacker.getGodWeapon())
  return skillTemplateList.getSkill(id) ?? skill
}

export function isParticleEffect(effectId: number) {
  return effectId >= FIRST_PARTICLE_EFFECT && effectId <= LAST_PARTICLE_EFFECT
}

/** Some of them point from one place to another. */
export function playParticles(
  effectId: number,
  place: Readonly<Point>,
  from: Readonly<Point>,
  to: Readonly<Point>,
  container: Node = facade.layerManager.effectLayer,
) {
  const info = gameData.particleInfoList.list.get(effectId)
  if (!info) return
  const effect = new info.cls(container, info)
  effect.move(place.x, -place.y)
  const degree = DirType.getDegree(from, to)
  if (info.setDegree) effect.setDegree(degree)
  if (info.setRotate) effect.setRotate(degree)
  effect.play()
}
