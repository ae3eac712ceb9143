import { DouShenTemplateInfo } from '../../../../src/data/templates/DouShenTemplateList'
import { RankAwardTemplateInfo, RankAwardType } from '../../../../src/data/templates/RankAwardTemplateList'
import { type Award, boundDiamonds, copper, honour, immortalRanks } from '../../awards'
import { items } from '../../ids'
import { clubReward, type Ranking, rankAwards } from '../../rankAwards'
import { rows, type Tables } from '../../rows'

const honourAndCopper = (factor: number): Award[] => [honour(100 * factor), copper(20000 * factor)]

/**
 * The boxes for damage to a boss. Even the weakest player of an immortal rank can open them if others fight beside him.
 * The panel beside the fight has room for three.
 */
const damageBoxes = { boxes: [1, 2, 3], thresholds: [5000, 15000, 35000] }
/** The tokens of the war god (武神令) that open each box. The first box is that of the top layer in the war of gods. */
const WAR_GOD_TOKENS = [12, 6, 2]

/** The ranges of places in the duel ranking. From the fourth place on, they are the same as in `guardianRows`. */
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
  {
    type: RankAwardType.duel,
    places: DUEL_PLACES,
    award: honourAndCopper,
    titles: ['champion', 'duelSecond', 'duelThird'],
  },
  { type: RankAwardType.clubWar, award: clubReward, isForAll: true },
  { type: RankAwardType.warGodsTopLayer, award: factor => honourAndCopper(3 * factor) },
  { type: RankAwardType.warGodsMiddleLayer, award: factor => honourAndCopper(2 * factor) },
  { type: RankAwardType.warGodsBottomLayer, award: honourAndCopper },
  { type: RankAwardType.campMelee, award: honourAndCopper },
  { type: RankAwardType.warOfKings, award: honourAndCopper, titles: ['kingOfWar'] },
  { type: RankAwardType.melee, award: honourAndCopper, titles: ['melee'] },
  // The client's bar ends at 120 points, so the last box opens when the bar is full.
  {
    type: RankAwardType.dailyActivities,
    boxes: [30, 60, 90, 120],
    award: factor => [boundDiamonds(10 * factor), [items.strengthStone, 5 * factor]],
  },
  {
    type: RankAwardType.clubTrial,
    ...damageBoxes,
    award: factor => clubReward(1.5 * factor),
  },
  {
    type: RankAwardType.treasureHunt,
    ...damageBoxes,
    award: factor => [copper(45000 * factor)],
  },
  { type: RankAwardType.peoplesBoss, award: factor => [[items.silverBox, factor]], isForAll: true },
]

const warGodRows = rows(
  RankAwardTemplateInfo,
  immortalRanks.flatMap(rank =>
    WAR_GOD_TOKENS.map((tokens, i) => ({
      id: RankAwardType.warGodsTrial * 1000 + rank * 10 + i,
      type: RankAwardType.warGodsTrial,
      stage: rank,
      minLevel: i + 1,
      maxLevel: i + 1,
      awardList: honourAndCopper(rank + WAR_GOD_TOKENS.length - i),
      exCondition: [tokens],
    })),
  ),
)

/** The guardians who hold the places of the duel ranking (斗神坛) until players take them. */
const guardianRows = rows(DouShenTemplateInfo, [
  { min: 1, max: 3, fight: 250000, hp: 500000, level: 80 },
  { min: 4, max: 10, fight: 160000, hp: 300000, level: 70 },
  { min: 11, max: 50, fight: 100000, hp: 200000, level: 65 },
  { min: 51, max: 200, fight: 60000, hp: 100000, level: 55 },
  { min: 201, max: 2000, fight: 20000, hp: 40000, level: 45 },
])

export default {
  rankAwardTemplateList: [...rankAwards(rankings), ...warGodRows],
  douShenTemplateList: guardianRows,
} satisfies Tables
