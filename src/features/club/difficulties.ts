export interface Difficulty {
  name: string
  /** Club wealth that an expedition costs. */
  cost: number
  /** Combat power that the club needs. */
  fight: number
  /** Rewards in percent of those at the first difficulty. */
  awardPercent: number
}

/** The difficulties of club expeditions, in the order of their copies. */
export const difficulties: readonly Difficulty[] = [
  { name: '普通', cost: 4000, fight: 350_000, awardPercent: 100 },
  { name: '精英', cost: 6000, fight: 1_750_000, awardPercent: 150 },
  { name: '地狱', cost: 8000, fight: 3_500_000, awardPercent: 200 },
  { name: '传说', cost: 10_000, fight: 7_000_000, awardPercent: 250 },
  { name: '史诗', cost: 12_000, fight: 17_500_000, awardPercent: 300 },
]
