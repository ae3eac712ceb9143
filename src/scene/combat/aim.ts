import { facade } from '../../core/roots'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { Point } from '../../engine/geometry'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'

/** Of a target to which nobody can come. */
export const OUT_OF_REACH = '对象在不可行走点'

/** Nobody strikes at the very end of his reach, since the target may step back meanwhile. */
const RESERVE = 25
const LEAST_RANGE = 75
const TOLERANCE = 8
/** A skill that lands ahead of the player lands before the end of its reach. */
const AHEAD_RESERVE = 40

/** Where a skill lands that needs no target: on the player, or in front of him. Nothing for all others. */
export function findOwnAim(skill: SkillTemplateInfo, self: SelfScenePlayerInfo): Readonly<Point> | null {
  if (skill.isToSelf()) return self.getPos()
  return skill.isForeword() ? self.findPointForeword(skill.distance - AHEAD_RESERVE) : null
}

export function isInRange(skill: SkillTemplateInfo, self: SceneObjectInfo, target: SceneObjectInfo) {
  return facade.stringUtils.getDistance(self.getPos(), target.getPos()) < getRange(skill) + TOLERANCE
}

/** How near to the target one walks. */
export function getApproach(skill: SkillTemplateInfo) {
  return getRange(skill) - TOLERANCE
}

function getRange({ distance }: SkillTemplateInfo) {
  return Math.max(distance - RESERVE, LEAST_RANGE)
}
