import { HomeJinjieTemplateInfo } from '../../../../src/data/templates/HomeJinjieTemplateList'
import { HomePetTemplateInfo } from '../../../../src/data/templates/HomePetTemplateList'
import { HomeTemplateInfo } from '../../../../src/data/templates/HomeTemplateList'
import { SeedTemplateInfo, SeedTemplateQualityInfo } from '../../../../src/data/templates/SeedTemplateList'
import { filled } from '../../../../src/net/wire'
import { copper } from '../../awards'
import { effects, items, pills } from '../../ids'
import { rows, type Tables } from '../../rows'

const HOUR = 3600
const upTo = (count: number) => Array.from({ length: count }, (_, i) => i + 1)

const LANDS = 20

/** Two lands more with every level, until the garden is full. */
export const homeRows = rows(
  HomeTemplateInfo,
  upTo(15).map(level => ({
    level,
    maxExp: 100 * level ** 2,
    landAmount: Math.min(LANDS, 4 + 2 * (level - 1)),
    landQuality: 1,
  })),
)

/** Better soil, and what the next one costs: an item, how many, diamonds for each that is missing. */
export const soilRows = rows(
  HomeJinjieTemplateInfo,
  ['凡土', '沃土', '灵土', '仙土', '神土'].map((name, i, all) => ({
    quality: i + 1,
    name,
    metarialList:
      i + 1 < all.length
        ? [items.pillEssence, items.stoneShards, items.gemShards].map(id => [id, 20 * (i + 1), 2])
        : [],
    needHomeLevel: 1 + 3 * i,
    mulriple: 100 + 25 * i,
  })),
)

const SEED_QUALITIES = [1, 2, 3]

const crops = [
  { name: '灵芝', bears: '丹药精华', stages: effects.ganoderma, hours: 1, side: '强化石' },
  { name: '紫玉参', bears: '强化石碎片', stages: effects.ginseng, hours: 2, side: '外观魂石' },
  { name: '赤焰莲', bears: '宝石碎片', stages: effects.fireLotus, hours: 4, side: '宝石' },
]

/** A better seed takes as long and bears more. */
export const seedRows = rows(
  SeedTemplateInfo,
  crops.map(({ name, bears, stages, hours, side }, i) => ({
    type: i + 1,
    accPrice: 600,
    waterTime: HOUR / 2,
    waterRedueTime: HOUR / 6,
    name,
    qualityList: new Map(
      SEED_QUALITIES.map(grade => {
        const ripeTime = hours * HOUR
        const stageStarts = [0, ripeTime / 3, ripeTime]
        const quality = filled(SeedTemplateQualityInfo, {
          id: (i + 1) * 100 + grade,
          price: (grade - 1) * 3,
          quality: grade,
          style: stages.map((effect, stage) => [stageStarts[stage], effect, 0, 0, 100]),
          ripeTime,
          activeLevel: 1,
          scale: 1,
          awardList: [[bears, String(2 * grade)], [side]],
        })
        return [quality.quality, quality]
      }),
    ),
  })),
)

const PET_LEVELS = 10
const [, cub, grown, nineTails] = effects.homePets

/** Feedings grow it; from level 4 and level 8 on it looks different. */
export const homePetRows = rows(
  HomePetTemplateInfo,
  upTo(PET_LEVELS).map(level => ({
    level,
    minExp: 10 * (level - 1) ** 2,
    maxExp: 10 * level ** 2,
    look: [level < 4 ? cub : level < 8 ? grown : nineTails, 0, 0, 90 + level * 2],
    freeAwardList: [copper(5000 * level), [items.strengthStone, 2 * level]],
    ybAwardList: [copper(20000 * level), [items.soulPill, level], [pills.advance[7], level]],
    freeHuntInfo: [1, HOUR],
    ybHuntInfo: [2, HOUR, 20],
    timePrice: [600, 2],
  })),
)

export default {
  homeTemplateList: homeRows,
  homeJinjieTemplateList: soilRows,
  homePetTemplateList: homePetRows,
  seedTemplateList: seedRows,
} satisfies Tables
