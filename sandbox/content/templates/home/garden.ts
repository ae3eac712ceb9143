import { HomeJinjieTemplateInfo } from '../../../../src/data/templates/HomeJinjieTemplateList'
import { HomePetTemplateInfo } from '../../../../src/data/templates/HomePetTemplateList'
import { HomeTemplateInfo } from '../../../../src/data/templates/HomeTemplateList'
import { SeedTemplateInfo, SeedTemplateQualityInfo } from '../../../../src/data/templates/SeedTemplateList'
import { filled } from '../../../../src/net/wire'
import { copper } from '../../awards'
import { crops, seeds } from '../../crops'
import { effects, GemKind, gemId, items, pills } from '../../ids'
import { numbersUpTo, rows, type Tables } from '../../rows'

const MAX_PLOTS = 20

/** Each level adds two plots until the garden is full. */
const gardenLevelRows = rows(
  HomeTemplateInfo,
  numbersUpTo(15).map(level => ({
    level,
    maxExp: 100 * level ** 2,
    landAmount: Math.min(MAX_PLOTS, 4 + 2 * (level - 1)),
    landQuality: 1,
  })),
)

/**
 * The qualities of soil. `metarialList` is the price of the next quality: item, count, and diamonds for each missing
 * piece.
 */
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

/** The x and y of a plant on its plot, which is 110 wide, and its size in percent. */
const PLANT_PLACE = [55, 62, 100]
/** A sprout becomes a plant after this share of the ripening time. */
const SPROUT_SHARE = 0.4

/** The times are minutes, not hours, so that the garden can be tried out quickly. */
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
            style: [0, SPROUT_SHARE * ripeTime, ripeTime].map((start, stage) => [
              start,
              stages[stage]!,
              ...PLANT_PLACE,
            ]),
            ripeTime,
            activeLevel: 1,
            scale: 1,
            awardList: [[main[1], String(main[2])], [side[1]]],
          }),
        ]),
    ),
  })),
)

const MAX_PET_LEVEL = 10
const [, cub, grown, nineTails] = effects.homePets
/** The middle of the nest. */
const NEST = { x: 100, y: 52 }
/** The height of the middle of a pet above its feet. */
const PET_CENTRE_HEIGHT = 60
/** The pet's two kinds of hunts: an id, the duration in seconds and the price in diamonds. */
const HUNTS = { free: [1, 120], paid: [2, 120, 20] }
/** When a player ends a hunt early, each diamond pays for this much of the remaining time. */
const SECONDS_PER_DIAMOND = 30

function petEffectAt(level: number) {
  if (level < 4) return cub
  return level < 8 ? grown : nineTails
}

/** The pet gains levels when it is fed. Its look changes at level 4 and at level 8. */
const homePetRows = rows(
  HomePetTemplateInfo,
  numbersUpTo(MAX_PET_LEVEL).map(level => {
    const size = 120 + level * 2
    return {
      level,
      minExp: 10 * (level - 1) ** 2,
      maxExp: 10 * level ** 2,
      look: [petEffectAt(level), NEST.x, NEST.y + Math.round((PET_CENTRE_HEIGHT * size) / 100), size],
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
        [pills.advance.universal, level],
        [items.rerollStone, 2 * level],
        [items.petFood, 5],
        [items.gemShards, 10 * level],
        [gemId(GemKind.attack, 2), 1],
        [gemId(GemKind.defence, 2), 1],
      ],
      freeHuntInfo: HUNTS.free,
      ybHuntInfo: HUNTS.paid,
      timePrice: [SECONDS_PER_DIAMOND, 1],
    }
  }),
)

export default {
  homeTemplateList: gardenLevelRows,
  homeJinjieTemplateList: soilRows,
  homePetTemplateList: homePetRows,
  seedTemplateList: seedRows,
} satisfies Tables
