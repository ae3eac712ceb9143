import { ClubTreeAwardTemplateInfo } from '../../../../src/data/templates/ClubTreeAwardTemplateList'
import { FamilyTreasuresBaseTemplateInfo } from '../../../../src/data/templates/FamilyTreasuresBaseTemplateList'
import { FamilyTreasuresBoxTemplateInfo } from '../../../../src/data/templates/FamilyTreasuresBoxTemplateList'
import { RankAwardType } from '../../../../src/data/templates/RankAwardTemplateList'
import { copper } from '../../awards'
import { icons, items } from '../../ids'
import { clubReward, rankAwards } from '../../rankAwards'
import { rows, type Tables } from '../../rows'

/** The rewards of the club tree. The last one is for the full tree. */
const clubTreeRows = rows(
  ClubTreeAwardTemplateInfo,
  [250, 500, 750, 1000].map((value, i) => ({
    id: i + 1,
    value,
    items: [
      [items.contribution, 50 * (i + 1)],
      [items.woodenBox, i + 1],
    ],
  })),
)

const SECONDS_PER_HOUR = 3600

const treasureBaseRows = rows(FamilyTreasuresBaseTemplateInfo, [
  { id: 1, wabao_times: 5, wabao_cd: SECONDS_PER_HOUR, help_times: 10, fresh_cd: SECONDS_PER_HOUR },
])

/**
 * Digging up a box (`wabao_cost`) or opening it early (`cost_per_10`) costs more diamonds than its contents are worth.
 */
const treasureBoxRows = rows(
  FamilyTreasuresBoxTemplateInfo,
  [
    { name: '青铜宝箱', icon: icons.woodenBox, award: items.woodenBox, price: 10 },
    { name: '白银宝箱', icon: icons.silverBox, award: items.silverBox, price: 20 },
    { name: '黄金宝箱', icon: icons.goldenBox, award: items.goldenBox, price: 60 },
  ].map(({ name, icon, award, price }, i) => ({
    id: i + 1,
    stage: i + 1,
    name,
    icon,
    need_time: 2 * SECONDS_PER_HOUR * (i + 1),
    common_award: [[award, 1], copper(20000 * (i + 1)), [items.strengthStone, 5 * (i + 1)]],
    cost_per_10: 50 * (i + 1),
    wabao_cost: price,
    help_cd: SECONDS_PER_HOUR / 2,
  })),
)

/** The client shows these rewards only if `stage` is 0. Other rewards have an immortal rank there. */
const bossRankRows = rankAwards([{ type: RankAwardType.clubBoss, award: clubReward, isForAll: true }])
for (const row of bossRankRows) row.stage = 0

export default {
  clubTreeAwardTemplateList: clubTreeRows,
  familyTreasuresBaseTemplateList: treasureBaseRows,
  familyTreasuresBoxTemplateList: treasureBoxRows,
  rankAwardTemplateList: bossRankRows,
} satisfies Tables
