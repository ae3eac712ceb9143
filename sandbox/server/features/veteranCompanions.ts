import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { companionKinds, items, pills, soulStoneId } from '../../content/ids'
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
  soulLevel: number
  /** Potential pills used. */
  qiangNeng: number
}

/**
 * The mount is about to reach a new stage, the pet is at the top, the wings lack one star, and the footprint is new.
 */
const VETERAN_COMPANIONS: readonly CompanionProgress[] = [
  { type: style_Horse, stars: 20, soulLevel: 7, qiangNeng: 35 },
  { type: style_Pet, stars: 30, soulLevel: 48, qiangNeng: 60 },
  { type: style_Wind, stars: 29, soulLevel: 16, qiangNeng: 40 },
  { type: style_Foot, stars: 1, soulLevel: 0, qiangNeng: 0 },
  { type: style_FaBao, stars: 12, soulLevel: 5, qiangNeng: 10 },
  { type: style_ZhengLing, stars: 8, soulLevel: 3, qiangNeng: 4 },
  { type: style_ShenJian, stars: 17, soulLevel: 9, qiangNeng: 20 },
]
const YOUNGER_VETERAN_COMPANIONS: readonly CompanionProgress[] = [
  { type: style_Horse, stars: 11, soulLevel: 4, qiangNeng: 12 },
  { type: style_Pet, stars: 7, soulLevel: 2, qiangNeng: 3 },
]

/** Gives both veterans their companions, and the older veteran pills for further upgrades. */
export default function addVeteranCompanions(world: World) {
  world.veteransCreated.listen((veteran, youngerVeteran) => {
    setProgress(veteran, VETERAN_COMPANIONS)
    setProgress(youngerVeteran, YOUNGER_VETERAN_COMPANIONS)
    veteran.inventory.add([
      // Not enough pills for the mount's next stage.
      ...listPills(pills.advance, 400, 12),
      ...listPills(pills.ascension, 20, 2),
      ...listPills(pills.potential, 8),
      ...listPills(pills.growth, 12),
      [items.soulPill, 60],
      [items.godIron, 200],
      ...[...atlasCards, ...fairies].map(({ templateId }) => [soulStoneId(templateId), 12]),
    ])
  })
}

function setProgress(role: Role, companions: readonly CompanionProgress[]) {
  for (const { type, stars, soulLevel, qiangNeng } of companions) {
    starsOf(role).set(type, stars)
    Object.assign(advanceProgressOf(role, type), { soulLevel, qiangNeng })
  }
}

/** Pills of one kind for all companions. Universal pills, which are boxes, are left out. */
function listPills(ids: typeof pills.advance, count: number, countForMount = count): Gift[] {
  return companionKinds.map(kind => [ids[kind], kind === 'mount' ? countForMount : count])
}
