import { RankAwardTemplateInfo } from '../../src/data/templates/RankAwardTemplateList'
import { type Award, IMMORTAL_RANK_COUNT } from './awards'
import { items, titleId, type titlePictures } from './ids'
import { rows } from './rows'

const DEFAULT_PLACES = [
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
  /** For reward boxes in place of ranges: the points that open each box. Boxes with `thresholds` are only numbered. */
  boxes?: readonly number[]
  /** `worth` grows with the immortal rank and with the place. */
  award(worth: number): Award[]
  /** The titles for the first ranges of places. */
  titles?: readonly (keyof typeof titlePictures)[]
  /** The damage that opens each box at the first immortal rank. It grows with the square of the rank. */
  thresholds?: readonly number[]
  /** Whether all immortal ranks share one set of rewards. Needed if the client lists every row. */
  isForAll?: boolean
}

/** The reward of a player who fought for his club. */
export const clubReward = (worth: number): Award[] => [
  [items.contribution, 100 * worth],
  [items.nectar, 2 * worth],
]

const immortalRanks = Array.from({ length: IMMORTAL_RANK_COUNT }, (_, i) => i + 1)

/** The client shows thresholds in units of ten thousand (万), without decimals. */
const roundUpToTenThousands = (threshold: number) => Math.ceil(threshold / 10_000) * 10_000

/** Makes a row for each immortal rank and each range of places, or each box. */
export function rankAwards(rankings: readonly Ranking[]) {
  return rows(
    RankAwardTemplateInfo,
    rankings.flatMap(ranking => {
      const stages = ranking.isForAll ? [1] : immortalRanks
      return stages.flatMap(stage => rowsOfRank(ranking, stage))
    }),
  )
}

function rowsOfRank(ranking: Ranking, stage: number): Partial<RankAwardTemplateInfo>[] {
  const { type, boxes, places = DEFAULT_PLACES, award, titles = [], thresholds } = ranking
  const ranges = boxes ? boxes.map(points => [points, points]) : places
  return ranges.map(([minLevel, maxLevel], i) => {
    // The first range of places is the best, the first box the least.
    const worth = stage + (boxes ? i + 1 : ranges.length - i)
    const title = titles[i]
    return {
      id: type * 1000 + stage * 10 + i,
      type,
      stage,
      minLevel,
      maxLevel,
      tittleId: title ? titleId(title) : 0,
      awardList: award(worth),
      exCondition: thresholds ? [roundUpToTenThousands(thresholds[i]! * stage ** 2)] : [],
      exAwardList: thresholds ? award(worth) : [],
    }
  })
}
