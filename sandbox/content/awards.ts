import { AwardTemplateInfo } from '../../src/data/templates/AwardTemplateList'
import { items } from './ids'
import { numbersUpTo, rows } from './rows'

/** An entry of a reward: an item and its count. */
export type Award = [itemId: number, count: number]

export const copper = (count: number): Award => [items.copper, count]
export const experience = (count: number): Award => [items.experience, count]
export const diamonds = (count: number): Award => [items.diamond, count]
export const boundDiamonds = (count: number): Award => [items.boundDiamond, count]
export const honour = (count: number): Award => [items.honour, count]

/** The number of immortal ranks (仙位). New players have the first one. */
export const IMMORTAL_RANK_COUNT = 10
export const immortalRanks = numbersUpTo(IMMORTAL_RANK_COUNT)

/** A reward for each immortal rank: `awards` for the first one, and half as much more with each further rank. */
export function byImmortalRank(awards: readonly Award[]): Award[][] {
  return immortalRanks.map(rank =>
    awards.map(([id, count]): Award => [id, Math.round((count * (rank + 1)) / 2)]),
  )
}

/** Copper and strengthening stones for a list of rewards. `step` is the number of the reward, from 1 on. */
export const copperAndStones = (step: number): number[][] => [
  copper(10000 * step),
  [items.strengthStone, 5 * step],
]

interface AwardKind {
  /** One of `AwardType`. */
  type: number
  /** What a player must reach for each of the rewards, such as a number of stars. */
  conditions: readonly (number | string)[]
  /** The reward for a condition. `step` is 1 for the first condition, 2 for the second, and so on. */
  award(step: number): number[][]
}

/** Makes a table row for each condition and its reward. */
export function awardRows(kinds: readonly AwardKind[]) {
  return kinds.flatMap(({ type, conditions, award }) =>
    rows(
      AwardTemplateInfo,
      conditions.map((condition, i) => ({
        id: type * 100 + i + 1,
        type,
        condition: String(condition),
        awardList: award(i + 1),
      })),
    ),
  )
}
