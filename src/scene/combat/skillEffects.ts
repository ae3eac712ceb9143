import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { DirType } from '../../data/DirType'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import type { AttackInfo } from '../AttackInfo'
import { MapEffectLayer, playOnMap } from '../mapEffects'
import type { FighterObjectInfo } from '../models/FighterObjectInfo'

/** Effects with ids in this range are made of particles. */
const FIRST_PARTICLE_EFFECT_ID = 9000
const LAST_PARTICLE_EFFECT_ID = 10000

/** Effects of other players' attacks are hidden: in a crowd they would cover everything. */
export function areEffectsShown(attack: AttackInfo) {
  return attack.attackIsSelf || attack.attackType === CommonStaticType.soType_monster
}

/** The skill whose effects are shown. With a god weapon (神兵) it is not the skill that was used. */
export function findSkillWithEffects(skill: SkillTemplateInfo, attacker: FighterObjectInfo) {
  const { skillTemplateList } = gameData.allTemplates
  const id = skillTemplateList.getChangeSkillId(skill.templateId, attacker.getGodWeapon())
  return skillTemplateList.getSkill(id) ?? skill
}

export function isParticleEffect(effectId: number) {
  return effectId >= FIRST_PARTICLE_EFFECT_ID && effectId <= LAST_PARTICLE_EFFECT_ID
}

/** Plays an effect made of pictures on a victim. */
export function playFrameEffect(effectId: number, place: Readonly<Point>) {
  playOnMap(effectId, place, MapEffectLayer.hits)
}

/** `from` and `to` give the direction of effects that have one. */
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
