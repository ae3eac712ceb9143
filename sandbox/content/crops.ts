import { effects, GemKind, gemId, items } from './ids'

const SECONDS_PER_MINUTE = 60

/** What one plot yields. The seed's card shows this name. */
type Yield = readonly [itemId: number, name: string, count: number]

interface Crop {
  name: string
  /** The effects that show the sprout, the plant and the ripe fruit. */
  stages: readonly number[]
  /** Seconds from sowing to harvest. */
  ripeTime: number
  /** The main yield is the material for alchemy and better soil. */
  yields: readonly [main: Yield, side: Yield]
}

/**
 * Better seeds yield more and cost diamonds. Thieves take a twentieth of a harvest, so even the smallest garden must
 * yield 20 pieces.
 */
const SEED_GRADES = [
  { price: 0, factor: 1 },
  { price: 3, factor: 2 },
  { price: 6, factor: 3 },
]

export const crops: readonly Crop[] = [
  {
    name: '灵芝',
    stages: effects.ganoderma,
    ripeTime: 3 * SECONDS_PER_MINUTE,
    yields: [
      [items.pillEssence, '丹药精华', 5],
      [items.petFood, '灵宠口粮', 1],
    ],
  },
  {
    name: '紫玉参',
    stages: effects.ginseng,
    ripeTime: 5 * SECONDS_PER_MINUTE,
    yields: [
      [items.stoneShards, '强化石碎片', 5],
      [items.strengthStone, '强化石', 1],
    ],
  },
  {
    name: '赤焰莲',
    stages: effects.fireLotus,
    ripeTime: 10 * SECONDS_PER_MINUTE,
    yields: [
      [items.gemShards, '宝石碎片', 5],
      [gemId(GemKind.attack, 1), '1级攻击宝石', 1],
    ],
  },
]

/** All seeds: each crop in each grade. */
export const seeds = crops.flatMap((crop, i) =>
  SEED_GRADES.map(({ price, factor }, grade) => {
    const [main, side] = crop.yields
    return {
      id: (i + 1) * 100 + grade + 1,
      type: i + 1,
      quality: grade + 1,
      price,
      ripeTime: crop.ripeTime,
      stages: crop.stages,
      main: [main[0], main[1], main[2] * factor] as const,
      side: [side[0], side[1], side[2] * factor] as const,
    }
  }),
)
