import { DouShenTemplateInfo } from '../../../../src/data/templates/DouShenTemplateList'
import { RankAwardTemplateInfo } from '../../../../src/data/templates/RankAwardTemplateList'
import { type Award, boundDiamonds, copper, honour, IMMORTAL_RANKS } from '../../awards'
import { items } from '../../ids'
import { clubThanks, type Ranking, rankAwards } from '../../rankAwards'
import { rows, type Tables } from '../../rows'

const once = (values: readonly number[]) => values.map(value => [value, value])
const fame = (worth: number): Award[] => [honour(100 * worth), copper(20000 * worth)]
/** What the weakest of an immortal rank does to the beast, while his companions do their part. */
const DAMAGES = [5000, 12000, 22000, 35000]
/** In orders of the war god. The highest layer asks for most, and stands first. */
const ORDERS = [12, 6, 2]

/** As wide as the bands of guards. */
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
  { type: 10, places: DUEL_PLACES, award: fame, titles: ['champion', 'duelSecond', 'duelThird'] },
  { type: 12, award: clubThanks, isForAll: true },
  // The three layers of the war god's event, from heaven down
  { type: 16, award: worth => fame(3 * worth) },
  { type: 28, award: worth => fame(2 * worth) },
  { type: 29, award: fame },
  { type: 18, award: fame },
  { type: 25, award: fame, titles: ['kingOfWar'] },
  { type: 30, award: fame, titles: ['melee'] },
  // Boxes that open with the day's activity points; the last one with a full bar
  {
    type: 20,
    places: once([30, 60, 90, 120]),
    award: worth => [boundDiamonds(10 * worth), [items.strengthStone, 5 * worth]],
  },
  { type: 23, places: once([1, 2, 3, 4]), thresholds: DAMAGES, award: clubThanks },
  { type: 26, places: once([1, 2, 3, 4]), thresholds: DAMAGES, award: worth => [copper(30000 * worth)] },
  { type: 32, award: worth => [[items.silverBox, worth]], isForAll: true },
]

const godRows = rows(
  RankAwardTemplateInfo,
  Array.from({ length: IMMORTAL_RANKS }, (_, i) => i + 1).flatMap(stage =>
    ORDERS.map((orders, i) => ({
      id: 21000 + stage * 10 + i,
      type: 21,
      stage,
      minLevel: i + 1,
      maxLevel: i + 1,
      awardList: fame(stage + ORDERS.length - i),
      exCondition: [orders],
    })),
  ),
)

/** Who guards the places of the arena until players take them. */
const douShenRows = rows(DouShenTemplateInfo, [
  { min: 1, max: 3, fight: 250000, hp: 500000, level: 80 },
  { min: 4, max: 10, fight: 160000, hp: 300000, level: 70 },
  { min: 11, max: 50, fight: 100000, hp: 200000, level: 65 },
  { min: 51, max: 200, fight: 60000, hp: 100000, level: 55 },
  { min: 201, max: 2000, fight: 20000, hp: 40000, level: 45 },
])

export default {
  rankAwardTemplateList: [...rankAwards(rankings), ...godRows],
  douShenTemplateList: douShenRows,
} satisfies Tables
