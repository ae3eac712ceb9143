import { HomeJinjieTemplateInfo } from '../../../../src/data/templates/HomeJinjieTemplateList'
import { HomePetTemplateInfo } from '../../../../src/data/templates/HomePetTemplateList'
import { HomeTemplateInfo } from '../../../../src/data/templates/HomeTemplateList'
import { SeedTemplateInfo, SeedTemplateQualityInfo } from '../../../../src/data/templates/SeedTemplateList'
import { filled } from '../../../../src/net/wire'
import { copper } from '../../awards'
import { crops, seeds } from '../../crops'
import { effects, gemId, items, pills } from '../../ids'
import { rows, type Tables } from '../../rows'

const upTo = (count: number) => Array.from({ length: count }, (_, i) => i + 1)

const LANDS = 20

/** Two lands more with every level, until the garden is full. */
const homeRows = rows(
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

/** Of a land, which is 110 wide: what grows there stands in its middle. */
const ON_LAND = [55, 62, 100]
/** A plant grows out of the sprout after so much of its time, and bears fruit at its end. */
const GROWN = 0.4

/** What takes hours elsewhere takes minutes here. */
export const seedRows = rows(
  SeedTemplateInfo,
  crops.map(({ name }, i) => ({
    type: i + 1,
    accPrice: 30,
    waterTime: 60,
    waterRedueTime: 15,
    name,
    qualityList: new Map(
      seeds
        .filter(({ type }) => type === i + 1)
        .map(({ id, quality, price, ripeTime, stages, main, side }) => [
          quality,
          filled(SeedTemplateQualityInfo, {
            id,
            price,
            quality,
            style: [0, GROWN * ripeTime, ripeTime].map((start, stage) => [start, stages[stage]!, ...ON_LAND]),
            ripeTime,
            activeLevel: 1,
            scale: 1,
            awardList: [[main[1], String(main[2])], [side[1]]],
          }),
        ]),
    ),
  })),
)

const PET_LEVELS = 10
const [, cub, grown, nineTails] = effects.homePets
/** The middle of the nest, and how far the middle of a pet stands above its feet. */
const NEST = { x: 100, y: 52 }
const PET_RISE = 60
const HUNT = 120

/** Feedings grow it; from level 4 and level 8 on it looks different. */
const homePetRows = rows(
  HomePetTemplateInfo,
  upTo(PET_LEVELS).map(level => {
    const size = 120 + level * 2
    const look = level < 4 ? cub : level < 8 ? grown : nineTails
    return {
      level,
      minExp: 10 * (level - 1) ** 2,
      maxExp: 10 * level ** 2,
      look: [look, NEST.x, NEST.y + Math.round((PET_RISE * size) / 100), size],
      freeAwardList: [
        copper(5000 * level),
        [items.strengthStone, 2 * level],
        [items.petFood, 2],
        [items.healingPotion, 5],
        [items.pillEssence, 5 * level],
        [items.stoneShards, 5 * level],
      ],
      ybAwardList: [
        copper(20000 * level),
        [items.soulPill, level],
        [pills.advance[7], level],
        [items.washStone, 2 * level],
        [items.petFood, 5],
        [items.gemShards, 10 * level],
        [gemId(1, 2), 1],
        [gemId(4, 2), 1],
      ],
      freeHuntInfo: [1, HUNT],
      ybHuntInfo: [2, HUNT, 20],
      timePrice: [30, 1],
    }
  }),
)

export default {
  homeTemplateList: homeRows,
  homeJinjieTemplateList: soilRows,
  homePetTemplateList: homePetRows,
  seedTemplateList: seedRows,
} satisfies Tables
