import { BossTemplateInfo } from '../../../../src/data/templates/BossTemplateList'
import { awardRows, steadyAward } from '../../awards'
import { items, monsters } from '../../ids'
import { rows, type Tables } from '../../rows'
import { monsterRows } from '../world/monsters'

const worldBossRows = rows(BossTemplateInfo, [
  {
    monsterId: monsters.foxQueen.id,
    description: '九尾狐仙盘踞翠竹谷深处，击败她可得银匣与强化石。',
    items: [
      [items.silverBox, 2],
      [items.strengthStone, 10],
      [items.soulPill, 1],
    ],
    flagShow: [1, 2],
  },
  {
    monsterId: monsters.bullKing.id,
    description: '牛魔王镇守幽冥洞底，身怀神铁与金匣。',
    items: [
      [items.goldenBox, 1],
      [items.godIron, 5],
      [items.washStone, 3],
    ],
    flagShow: [1, 2, 3],
  },
])

const bosses = monsterRows.filter(monster => monster.isBoss).map(monster => monster.id)

export default {
  bossTemplateList: worldBossRows,
  awardTemplateList: awardRows([
    // Star boxes of the cultivation copy, boxes of the demon tower's floors
    { type: 1, conditions: [5, 10, 15, 30, 45, 60, 90, 120, 150, 180, 210, 243], award: steadyAward },
    { type: 2, conditions: [10, 20, 30, 45, 60, 75, 95, 115, 135], award: steadyAward },
    // What the bosses of the divine generals and of the bounties leave
    {
      type: 3,
      conditions: bosses,
      award: step => [[items.atlasPage, 2 * step], [items.godIron, step], ...steadyAward(step)],
    },
    { type: 25, conditions: bosses, award: step => [[items.washStone, step], ...steadyAward(step)] },
  ]),
} satisfies Tables
