import { AwardTemplateInfo } from '../../src/data/templates/AwardTemplateList'
import { items } from './ids'
import { rows } from './rows'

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

/** Copper and stones, more with every step. */
export const steadyAward = (step: number): number[][] => [
  copper(10000 * step),
  [items.strengthStone, 5 * step],
]

interface AwardKind {
  /** As the client numbers what is awarded. */
  type: number
  conditions: readonly (number | string)[]
  award(step: number): number[][]
}

/** An award for each condition, the steps counted from 1. */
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
