import { DailyFirstRechargeTemplateInfo } from '../../../../src/data/templates/DailyFirstRechargeTemplateList'
import { copper } from '../../awards'
import { items, pills } from '../../ids'
import { rows, type Tables } from '../../rows'

const ALL_WEEK = [1, 2, 3, 4, 5, 6, 7]

/** The main items of each recharge tier. The client names the same items in its notices to the whole server. */
const ANNOUNCED_ITEMS = [
  [items.fairyCard],
  [items.soulPill],
  [pills.advance.universal, pills.growth.universal],
  [items.fairyCard, items.soulPill, pills.advance.universal],
]

/**
 * Each day's rewards contain one of these stones. The highest recharge tier always gives the skin stone: it activates
 * the white tiger that the panel shows.
 */
const DAILY_STONES = [items.strengthStone, items.skinStone, items.godIron]

/**
 * The rewards for a day's payments. `condition` is the sum in tenths of a yuan. A player who pays the sum again on the
 * same weekday gets twice as much.
 */
const dailyFirstRechargeRows = rows(
  DailyFirstRechargeTemplateInfo,
  [60, 300, 680, 1280].flatMap((condition, i) =>
    ALL_WEEK.flatMap(weekDay =>
      [1, 2].map(times => ({
        id: (i + 1) * 100 + weekDay * 10 + times,
        condition,
        times,
        weekDay,
        isShowFlag: i === 3 ? 1 : 0,
        awardList: [
          ...ANNOUNCED_ITEMS[i].map(item => [item, 5 * (i + 1) * times]),
          [i === 3 ? items.skinStone : DAILY_STONES[weekDay % 3], 5 * (i + 1) * times],
          copper(20000 * (i + 1) * times),
        ],
      })),
    ),
  ),
)

export default { dailyFirstRechargeTemplateList: dailyFirstRechargeRows } satisfies Tables
