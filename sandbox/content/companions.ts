import { CommonStaticType } from '../../src/data/CommonStaticType'
import type { CompanionKind } from './ids'

interface Companion {
  name: string
  /** The number by which the client knows the companion. */
  type: number
  /** The number of the companion's page in the companion window. */
  page: number
}

/** The seven companions that a player wins in the newcomers' copies, and then upgrades. */
export const companions: Readonly<Record<CompanionKind, Companion>> = {
  pet: { name: '仙宠', type: CommonStaticType.style_Pet, page: 2 },
  mount: { name: '坐骑', type: CommonStaticType.style_Horse, page: 1 },
  footprints: { name: '足迹', type: CommonStaticType.style_Foot, page: 4 },
  wings: { name: '飞羽', type: CommonStaticType.style_Wind, page: 3 },
  treasure: { name: '法宝', type: CommonStaticType.style_FaBao, page: 5 },
  spirit: { name: '阵灵', type: CommonStaticType.style_ZhengLing, page: 6 },
  sword: { name: '神剑', type: CommonStaticType.style_ShenJian, page: 7 },
}

/**
 * The companion of each weekday, from Monday on. That day's star race counts its stars, and the material copy has pills
 * for it.
 */
export const companionsByWeekday: readonly CompanionKind[] = [
  'mount',
  'pet',
  'wings',
  'footprints',
  'treasure',
  'spirit',
  'sword',
]
