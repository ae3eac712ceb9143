import { RankAwardTemplateInfo } from '../../src/data/templates/RankAwardTemplateList'
import { type Award, immortalRanks } from './awards'
import { items, titleId, type titlePictures } from './ids'
import { rows } from './rows'

const DEFAULT_PLACE_RANGES = [
  [1, 1],
  [2, 2],
  [3, 3],
  [4, 10],
  [11, 50],
]

export interface Ranking {
  /** One of `RankAwardType`. */
  type: number
  /** The first and the last place of each range, the best range first. */
  places?: readonly (readonly number[])[]
  /**
   * Only for rankings with reward boxes: the points that open each box. If boxes open at an amount of damage (see
   * `thresholds`), these are the numbers of the boxes.
   */
  boxes?: readonly number[]
  /**
   * The reward for a range of places or for a box. `factor` is higher for higher immortal ranks, better places and
   * later boxes.
   */
  award(factor: number): Award[]
  /** The titles for players in the first ranges of places. */
  titles?: readonly (keyof typeof titlePictures)[]
  /** The damage that opens each box for players of the first immortal rank. It grows with the square of the rank. */
  thresholds?: readonly number[]
  /** Whether all immortal ranks share one set of rewards. Needed if the client lists the rewards of all ranks. */
  isForAll?: boolean
}

/** The reward of a player who fought for his club. */
export const clubReward = (factor: number): Award[] => [
  [items.contribution, 100 * factor],
  [items.nectar, 2 * factor],
]

/** The client shows the damage that opens a box in units of ten thousand (万), without decimals. */
const roundUpToTenThousands = (threshold: number) => Math.ceil(threshold / 10_000) * 10_000

/** Makes the rows of several rankings. Each range of places or box has a row for each immortal rank. */
export function rankAwards(rankings: readonly Ranking[]) {
  return rows(
    RankAwardTemplateInfo,
    rankings.flatMap(ranking => {
      const ranks = ranking.isForAll ? [1] : immortalRanks
      return ranks.flatMap(rank => rowsOfImmortalRank(ranking, rank))
    }),
  )
}

function rowsOfImmortalRank(ranking: Ranking, immortalRank: number): Partial<RankAwardTemplateInfo>[] {
  const { type, boxes, places = DEFAULT_PLACE_RANGES, award, titles = [], thresholds } = ranking
  const ranges = boxes ? boxes.map(points => [points, points]) : places
  return ranges.map(([minLevel, maxLevel], i) => {
    // The best places come first, but the best box comes last.
    const gradeOfRange = boxes ? i + 1 : ranges.length - i
    const factor = immortalRank + gradeOfRange
    const title = titles[i]
    return {
      id: type * 1000 + immortalRank * 10 + i,
      type,
      stage: immortalRank,
      minLevel,
      maxLevel,
      tittleId: title ? titleId(title) : 0,
      awardList: award(factor),
      exCondition: thresholds ? [roundUpToTenThousands(thresholds[i]! * immortalRank ** 2)] : [],
      exAwardList: thresholds ? award(factor) : [],
    }
  })
}
