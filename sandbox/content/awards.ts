import { items } from './ids'

/** What an award list holds: an item and how many of it. */
export type Award = [itemId: number, count: number]

export const copper = (count: number): Award => [items.copper, count]
export const experience = (count: number): Award => [items.experience, count]
export const diamonds = (count: number): Award => [items.diamond, count]
export const boundDiamonds = (count: number): Award => [items.boundDiamond, count]
export const honour = (count: number): Award => [items.honour, count]

/** The ranks of immortals, from those who have none yet to the heavenly lords. */
export const IMMORTAL_RANKS = 10

/** The same award for each immortal rank, more for the higher ones. */
export function byRank(awards: readonly Award[]): Award[][] {
  return Array.from({ length: IMMORTAL_RANKS }, (_, i) =>
    awards.map(([id, count]): Award => [id, Math.round(count * (1 + i / 2))]),
  )
}
