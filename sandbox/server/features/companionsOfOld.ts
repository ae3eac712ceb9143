import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { items, pills, soulStone } from '../../content/ids'
import { atlasCards, fairies } from '../../content/templates/growth/fashions'
import { upbringingOf } from '../advance'
import type { Gift } from '../Inventory'
import type { Role } from '../Role'
import { starsOf } from '../stars'
import type { World } from '../World'

const { style_Horse, style_Pet, style_Wind, style_Foot, style_FaBao, style_ZhengLing, style_ShenJian } =
  CommonStaticType

interface Way {
  type: number
  stars: number
  soul: number
  qiangNeng: number
}

/** The mount stands before a new stage, the pet at the top, the wings one star below it, the foot print begins. */
const CRANES: readonly Way[] = [
  { type: style_Horse, stars: 20, soul: 7, qiangNeng: 35 },
  { type: style_Pet, stars: 30, soul: 48, qiangNeng: 60 },
  { type: style_Wind, stars: 29, soul: 16, qiangNeng: 40 },
  { type: style_Foot, stars: 1, soul: 0, qiangNeng: 0 },
  { type: style_FaBao, stars: 12, soul: 5, qiangNeng: 10 },
  { type: style_ZhengLing, stars: 8, soul: 3, qiangNeng: 4 },
  { type: style_ShenJian, stars: 17, soul: 9, qiangNeng: 20 },
]
const LISTENERS: readonly Way[] = [
  { type: style_Horse, stars: 11, soul: 4, qiangNeng: 12 },
  { type: style_Pet, stars: 7, soul: 2, qiangNeng: 3 },
]

/** The place of the mount's among the pills. */
const MOUNT = 1

/** How far the companions of two old players are, and what waits in 云中鹤's bag for the rest of the way. */
export default function addCompanionsOfOld(world: World) {
  world.spoilt.follow((crane, listener) => {
    raise(crane, CRANES)
    raise(listener, LISTENERS)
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

function raise(role: Role, ways: readonly Way[]) {
  for (const { type, stars, soul, qiangNeng } of ways) {
    starsOf(role).set(type, stars)
    Object.assign(upbringingOf(role, type), { soulLevel: soul, qiangNeng })
  }
}

/** Of a kind, without the box that holds them all; the mount lacks some for its next stage. */
const listPills = (ids: readonly number[], count: number, ofMount = count): Gift[] =>
  ids.slice(0, -1).map((id, i) => [id, i === MOUNT ? ofMount : count])
