import { DailyFirstRechargeTemplateInfo } from '../../../../src/data/templates/DailyFirstRechargeTemplateList'
import { copper } from '../../awards'
import { items, pills } from '../../ids'
import { rows, type Tables } from '../../rows'

const ALL_WEEK = [1, 2, 3, 4, 5, 6, 7]

/** What the notices to the whole world praise: a fairy's card, souls, pills for every look, and some of it all. */
const PRAISED = [
  [items.fairyCard],
  [items.soulPill],
  [pills.advance[7], pills.growth[7]],
  [items.fairyCard, items.soulPill, pills.advance[7]],
]

/** Another one each day. The dearest payment always wakes the white tiger that the holiday shows beside it. */
const STONES = [items.strengthStone, items.skinStone, items.godIron]

/** For a day's first payments, in tenths of a yuan; the second time on the same week day brings more. */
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
          ...PRAISED[i].map(item => [item, 5 * (i + 1) * times]),
          [i === 3 ? items.skinStone : STONES[weekDay % 3], 5 * (i + 1) * times],
          copper(20000 * (i + 1) * times),
        ],
      })),
    ),
  ),
)

export default { dailyFirstRechargeTemplateList: dailyFirstRechargeRows } satisfies Tables
