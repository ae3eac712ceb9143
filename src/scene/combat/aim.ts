import { facade } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { SkillItem } from '../../features/player/SkillItem'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'

/** Shown when a target cannot be reached. */
export const OUT_OF_REACH_TIP = '对象在不可行走点'

/** Players attack from a little closer than the skill's range, since the target may move away before the hit. */
const RANGE_MARGIN = 25
const MIN_ATTACK_RANGE = 75
/** The player walks up a little closer than he must, so that he need not follow each small step of the target. */
const RANGE_TOLERANCE = 8
/** A skill that is cast straight ahead lands this much closer than its range. */
const CAST_AHEAD_MARGIN = 40

/** Where a skill without a target lands: on the player or in front of him. Null for skills that need a target. */
export function findCastPoint(skill: SkillItem, self: SelfScenePlayerInfo): Readonly<Point> | null {
  const { template } = skill
  if (template?.isToSelf()) return self.getPos()
  return template?.isForeword() ? self.findPointForeword(template.distance - CAST_AHEAD_MARGIN) : null
}

export function isInRange(skill: SkillItem, self: SceneObjectInfo, target: SceneObjectInfo) {
  return (
    facade.stringUtils.getDistance(self.getPos(), target.getPos()) <
    getEffectiveRange(skill) + RANGE_TOLERANCE
  )
}

/** How close the player walks up to the target. */
export function getApproachDistance(skill: SkillItem) {
  return getEffectiveRange(skill) - RANGE_TOLERANCE
}

function getEffectiveRange({ template }: SkillItem) {
  return Math.max((template?.distance ?? 0) - RANGE_MARGIN, MIN_ATTACK_RANGE)
}
