/** A difficulty of the club's expeditions. */
export interface Difficulty {
  name: string
  /** The wealth that the club pays for an expedition. */
  cost: number
  /** The combat power that the members need in total. */
  fight: number
  /** The rewards, in percent of those at the lowest difficulty. */
  awardPercent: number
}

/** The lowest difficulty first. `clubExpeditionCopyList` has their copies in the same order. */
export const difficulties: readonly Difficulty[] = [
  { name: '普通', cost: 4000, fight: 350_000, awardPercent: 100 },
  { name: '精英', cost: 6000, fight: 1_750_000, awardPercent: 150 },
  { name: '地狱', cost: 8000, fight: 3_500_000, awardPercent: 200 },
  { name: '传说', cost: 10_000, fight: 7_000_000, awardPercent: 250 },
  { name: '史诗', cost: 12_000, fight: 17_500_000, awardPercent: 300 },
]
