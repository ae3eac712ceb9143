import { RankAwardTemplateInfo } from '../../src/data/templates/RankAwardTemplateList'
import { type Award, IMMORTAL_RANKS } from './awards'
import { items, titleId, type titlePictures } from './ids'
import { rows } from './rows'

const PLACES = [
  [1, 1],
  [2, 2],
  [3, 3],
  [4, 10],
  [11, 50],
]

export interface Ranking {
  /** The client's number of the ranking or event. */
  type: number
  /** First and last place, the best first, or thresholds twice, the lowest first. */
  places?: readonly (readonly number[])[]
  award(worth: number): Award[]
  /** The best gets the first, the second the next. */
  titles?: readonly (keyof typeof titlePictures)[]
  /** What must have been done, such as damage, for the first immortal rank: the tenth does a hundred times as much. */
  thresholds?: readonly number[]
  /** Where the client lists every row, there is only one set for everybody. */
  isForAll?: boolean
}

/** What its club thanks somebody with. */
export const clubThanks = (worth: number): Award[] => [
  [items.contribution, 100 * worth],
  [items.nectar, 2 * worth],
]

const ranks = Array.from({ length: IMMORTAL_RANKS }, (_, i) => i + 1)

/** The client writes thresholds in ten thousands, and leaves out the rest. */
const roundUp = (threshold: number) => Math.ceil(threshold / 10_000) * 10_000

const hasRanges = (places: readonly (readonly number[])[]) => places.some(([first, last]) => first !== last)

/** A row for each immortal rank and place. */
export function rankAwards(rankings: readonly Ranking[]) {
  return rows(
    RankAwardTemplateInfo,
    rankings.flatMap(({ type, places = PLACES, award, titles = [], thresholds, isForAll }) =>
      ranks.slice(0, isForAll ? 1 : ranks.length).flatMap(stage =>
        places.map(([minLevel, maxLevel], i) => {
          const worth = stage + (hasRanges(places) ? places.length - i : i + 1)
          return {
            id: type * 1000 + stage * 10 + i,
            type,
            stage,
            minLevel,
            maxLevel,
            tittleId: titles[i] ? titleId(titles[i]) : 0,
            awardList: award(worth),
            exCondition: thresholds ? [roundUp(thresholds[i]! * stage ** 2)] : [],
            exAwardList: thresholds ? award(worth) : [],
          }
        }),
      ),
    ),
  )
}
