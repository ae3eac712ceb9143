import {
  ExchangeTemplateInfo,
  ExchangeTemplateTypeInfo,
} from '../../../../src/data/templates/ExchangeTemplateList'
import { ResRecoverTemplateInfo } from '../../../../src/data/templates/ResRecoverTemplateList'
import { WeekSignTemplateInfo } from '../../../../src/data/templates/WeekSignTemplateList'
import { type Award, copper, diamonds, immortalRanks } from '../../awards'
import { blessings } from '../../blessings'
import { GemKind, gemId, items, pills } from '../../ids'
import { FOR_EVER, rows, type Tables } from '../../rows'

/** The rewards for signing in: one item for each weekday, and three on Sunday. */
const signInAwards: ((rank: number) => Award[])[] = [
  rank => [copper(10000 * rank)],
  rank => [[items.strengthStone, 5 * rank]],
  rank => [[items.skinStone, 3 * rank]],
  rank => [[pills.advance.universal, 2 * rank]],
  rank => [diamonds(30 * rank)],
  rank => [[items.soulPill, rank]],
  rank => [
    [items.silverBox, rank],
    [gemId(GemKind.attack, 1), 2 * rank],
    [gemId(GemKind.defence, 1), 2 * rank],
  ],
]

const weekSignRows = rows(
  WeekSignTemplateInfo,
  immortalRanks.flatMap(rank =>
    signInAwards.map((award, i) => ({
      id: rank * 10 + i + 1,
      day: i + 1,
      awardList: award(rank),
      xianWei: rank,
      fee: 20,
    })),
  ),
)

/** The rewards of a missed day. Players can recover half of them for copper, or all for diamonds. */
const recoveryRows = rows(
  ResRecoverTemplateInfo,
  immortalRanks.map(rank => ({
    id: rank,
    exp: 50000 * rank,
    copperPrecent: 50,
    copperFee: 20000 * rank,
    goldPrecent: 100,
    goldFee: 20 * rank,
    awardList: [
      [items.strengthStone, 5 * rank],
      [items.skinStone, 3 * rank],
    ],
  })),
)

/** The `showType` of the exchanges that the holiday window shows. */
const HOLIDAY_EXCHANGE = 1

/** Each exchange costs two kinds of blessings. */
const exchanges: [given: Award[], got: Award][] = [
  [
    [
      [blessings.peace, 1],
      [blessings.plenty, 1],
    ],
    [items.silverBox, 1],
  ],
  [
    [
      [blessings.peace, 2],
      [blessings.reunion, 2],
    ],
    [items.goldenBox, 1],
  ],
  [
    [
      [blessings.plenty, 3],
      [blessings.fortune, 3],
    ],
    [items.fashionTrim, 20],
  ],
  [
    [
      [blessings.reunion, 1],
      [blessings.fortune, 1],
    ],
    [items.luckyToken, 2],
  ],
]

/** In the lists of exchanges the count is the third number, and the second one is unused. */
const withCountThird = (list: readonly Award[]) => list.map(([id, count]) => [id, 0, count])

const exchangeRows = rows(ExchangeTemplateTypeInfo, [
  {
    showType: HOLIDAY_EXCHANGE,
    endTime: FOR_EVER,
    exchangeInfoList: rows(
      ExchangeTemplateInfo,
      exchanges.map(([given, got], i) => ({
        id: i + 1,
        materialIds: withCountThird(given),
        productIds: withCountThird([got]),
      })),
    ),
  },
])

export default {
  weekSignTemplateList: weekSignRows,
  resRecoverTemplateList: recoveryRows,
  exchangeTemplateList: exchangeRows,
} satisfies Tables
