import { DouShenTemplateInfo } from '../../../../src/data/templates/DouShenTemplateList'
import { RankAwardTemplateInfo } from '../../../../src/data/templates/RankAwardTemplateList'
import { type Award, boundDiamonds, copper, honour, IMMORTAL_RANK_COUNT } from '../../awards'
import { items } from '../../ids'
import { clubReward, type Ranking, rankAwards } from '../../rankAwards'
import { rows, type Tables } from '../../rows'

/** Ranges of a single place. */
const singlePlaces = (values: readonly number[]) => values.map(value => [value, value])
const honourAndCopper = (worth: number): Award[] => [honour(100 * worth), copper(20000 * worth)]
/** The damage that opens each box. The weakest player of an immortal rank can reach it while others fight beside him. */
const DAMAGE_THRESHOLDS = [5000, 12000, 22000, 35000]
/** How many orders of the war god (武神令) open each box. The first box, that of the highest layer, needs the most. */
const WAR_GOD_ORDERS = [12, 6, 2]

/** The ranges of the duel ranking. From the fourth place on they match those of the guardians below. */
const DUEL_PLACES = [
  [1, 1],
  [2, 2],
  [3, 3],
  [4, 10],
  [11, 50],
  [51, 200],
  [201, 2000],
]

const rankings: Ranking[] = [
  // The duel ranking
  { type: 10, places: DUEL_PLACES, award: honourAndCopper, titles: ['champion', 'duelSecond', 'duelThird'] },
  // The club war
  { type: 12, award: clubReward, isForAll: true },
  // The three layers of the war of gods, from the highest down
  { type: 16, award: worth => honourAndCopper(3 * worth) },
  { type: 28, award: worth => honourAndCopper(2 * worth) },
  { type: 29, award: honourAndCopper },
  // The camp melee, the war of kings and the melee
  { type: 18, award: honourAndCopper },
  { type: 25, award: honourAndCopper, titles: ['kingOfWar'] },
  { type: 30, award: honourAndCopper, titles: ['melee'] },
  // Boxes for activity points. The last one needs a full bar
  {
    type: 20,
    places: singlePlaces([30, 60, 90, 120]),
    award: worth => [boundDiamonds(10 * worth), [items.strengthStone, 5 * worth]],
  },
  // Boxes for damage: in the club trial and in the treasure hunt
  { type: 23, places: singlePlaces([1, 2, 3, 4]), thresholds: DAMAGE_THRESHOLDS, award: clubReward },
  {
    type: 26,
    places: singlePlaces([1, 2, 3, 4]),
    thresholds: DAMAGE_THRESHOLDS,
    award: worth => [copper(30000 * worth)],
  },
  // The boss for the whole server (全民征伐)
  { type: 32, award: worth => [[items.silverBox, worth]], isForAll: true },
]

const warGodRows = rows(
  RankAwardTemplateInfo,
  Array.from({ length: IMMORTAL_RANK_COUNT }, (_, i) => i + 1).flatMap(stage =>
    WAR_GOD_ORDERS.map((orders, i) => ({
      id: 21000 + stage * 10 + i,
      type: 21,
      stage,
      minLevel: i + 1,
      maxLevel: i + 1,
      awardList: honourAndCopper(stage + WAR_GOD_ORDERS.length - i),
      exCondition: [orders],
    })),
  ),
)

/** The guardians who hold the places of the duel ranking (斗神坛) until players take them. */
const douShenRows = rows(DouShenTemplateInfo, [
  { min: 1, max: 3, fight: 250000, hp: 500000, level: 80 },
  { min: 4, max: 10, fight: 160000, hp: 300000, level: 70 },
  { min: 11, max: 50, fight: 100000, hp: 200000, level: 65 },
  { min: 51, max: 200, fight: 60000, hp: 100000, level: 55 },
  { min: 201, max: 2000, fight: 20000, hp: 40000, level: 45 },
])

export default {
  rankAwardTemplateList: [...rankAwards(rankings), ...warGodRows],
  douShenTemplateList: douShenRows,
} satisfies Tables
