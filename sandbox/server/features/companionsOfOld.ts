import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { items, pills, soulStone } from '../../content/ids'
import { atlasCards, fairies } from '../../content/templates/growth/fashions'
import { advanceProgressOf } from '../advance'
import type { Gift } from '../Inventory'
import type { Role } from '../Role'
import { starsOf } from '../stars'
import type { World } from '../World'

const { style_Horse, style_Pet, style_Wind, style_Foot, style_FaBao, style_ZhengLing, style_ShenJian } =
  CommonStaticType

interface CompanionProgress {
  type: number
  stars: number
  soul: number
  qiangNeng: number
}

/**
 * The mount is about to reach a new stage, the pet is at the top, the wings lack one star, and the footprint is new.
 */
const CRANE_COMPANIONS: readonly CompanionProgress[] = [
  { type: style_Horse, stars: 20, soul: 7, qiangNeng: 35 },
  { type: style_Pet, stars: 30, soul: 48, qiangNeng: 60 },
  { type: style_Wind, stars: 29, soul: 16, qiangNeng: 40 },
  { type: style_Foot, stars: 1, soul: 0, qiangNeng: 0 },
  { type: style_FaBao, stars: 12, soul: 5, qiangNeng: 10 },
  { type: style_ZhengLing, stars: 8, soul: 3, qiangNeng: 4 },
  { type: style_ShenJian, stars: 17, soul: 9, qiangNeng: 20 },
]
const LISTENER_COMPANIONS: readonly CompanionProgress[] = [
  { type: style_Horse, stars: 11, soul: 4, qiangNeng: 12 },
  { type: style_Pet, stars: 7, soul: 2, qiangNeng: 3 },
]

/** Index of the mount's pills. */
const MOUNT_INDEX = 1

/** Companions of 云中鹤 and 听雪楼主, two roles with the progress of old players, and pills with which 云中鹤 can go on. */
export default function addCompanionsOfOld(world: World) {
  world.veteransCreated.listen((crane, listener) => {
    setProgress(crane, CRANE_COMPANIONS)
    setProgress(listener, LISTENER_COMPANIONS)
    crane.inventory.add([
      ...listPills(pills.advance, 400, 12),
      ...listPills(pills.ascension, 20, 2),
      ...listPills(pills.potential, 8),
      ...listPills(pills.growth, 12),
      [items.soulPill, 60],
      [items.godIron, 200],
      ...[...atlasCards, ...fairies].map(({ templateId }) => [soulStone(templateId), 12]),
    ])
  })
}

function setProgress(role: Role, ways: readonly CompanionProgress[]) {
  for (const { type, stars, soul, qiangNeng } of ways) {
    starsOf(role).set(type, stars)
    Object.assign(advanceProgressOf(role, type), { soulLevel: soul, qiangNeng })
  }
}

/**
 * The pills of all companions. The last id is left out: it is a box with all the others. The mount gets too few for its
 * next stage.
 */
const listPills = (ids: readonly number[], count: number, ofMount = count): Gift[] =>
  ids.slice(0, -1).map((id, i) => [id, i === MOUNT_INDEX ? ofMount : count])
