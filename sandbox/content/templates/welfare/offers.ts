import { OpenActivityTemplateInfo } from '../../../../src/data/templates/OpenActivityTemplateList'
import { copperAndStones } from '../../awards'
import { companions, companionsByWeekday } from '../../companions'
import { companionEquipId, items, pills } from '../../ids'
import { FOR_EVER, rows, type Tables } from '../../rows'
import { ShowType } from '../../showTypes'

const EVERY_DAY = { openServerBegin: 1, openServerEnd: 9999, beginDate: 0, endDate: FOR_EVER }
/** The first seven days of a server. The end day is not included. */
const FIRST_WEEK = { ...EVERY_DAY, openServerEnd: 8 }

/** The star races of a new server: each weekday rewards players for the stars of another companion. */
const companionRaces = companionsByWeekday.flatMap((kind, day) => {
  const showType = ShowType.firstRace + day
  return rows(
    OpenActivityTemplateInfo,
    [5, 10, 20].map((stars, i) => ({
      ...FIRST_WEEK,
      id: showType * 100 + i + 1,
      title: `${companions[kind].name}冲阶`,
      showType,
      conditionList: [[stars]],
      awardGroups: [
        [
          [pills.advance[kind], 10 * (i + 1)],
          [pills.potential[kind], 2 * (i + 1)],
          ...copperAndStones(i + 1),
        ],
      ],
      weeks: day + 1,
    })),
  )
})

/** The ranges of places in a ranking: the first and the last place of each. */
const RANK_RANGES = [
  [1, 1],
  [2, 3],
  [4, 10],
]

/** Rewards for places in three rankings. They are sent by mail. */
const rankRaces = rows(
  OpenActivityTemplateInfo,
  [
    { showType: ShowType.club, title: '家族争霸' },
    { showType: ShowType.combat, title: '战力争锋' },
    { showType: ShowType.atlas, title: '图鉴收藏' },
  ].map(race => ({
    ...FIRST_WEEK,
    ...race,
    id: race.showType * 100 + 1,
    conditionList: RANK_RANGES,
    awardGroups: RANK_RANGES.map((_, range) => copperAndStones(9 - 3 * range)),
  })),
)

/** Pages of the window for new servers. They have no rewards: the first shows a shop, the second only a text. */
const offers = rows(OpenActivityTemplateInfo, [
  { ...EVERY_DAY, id: 101, title: '特惠福袋', showType: ShowType.luckyBags },
  { ...FIRST_WEEK, id: 201, title: '首充双倍', showType: ShowType.doubleRecharge },
])

const APPEARANCE_RUSH_STARS = 10

/**
 * The appearance rush: players whose companion has enough stars get equipment for it. Each companion has two days of
 * its own. `endDate: 0` keeps these rows out of the window with all other offers, because the rush has its own window.
 */
const appearanceRush = rows(
  OpenActivityTemplateInfo,
  (['mount', 'pet', 'wings'] as const).map((kind, i) => {
    const count = 1
    const grade = 1
    const stars = 10
    return {
      ...EVERY_DAY,
      id: 3001 + i,
      title: '外观冲阶',
      showType: ShowType.rush,
      openServerBegin: 1 + 2 * i,
      openServerEnd: 3 + 2 * i,
      endDate: 0,
      conditionList: [[companions[kind].type, APPEARANCE_RUSH_STARS]],
      awardGroups: [[1, 2, 3, 4].map(slot => [companionEquipId(kind, slot), count, grade, stars])],
    }
  }),
)

/** The stones that activate the white deer, which the panel shows beside the last login gift. */
const deerStones = [[items.skinStone, 5]]

const loginGifts = rows(
  OpenActivityTemplateInfo,
  [1, 2, 3, 4, 5, 6, 7].map(day => ({
    ...EVERY_DAY,
    id: 10100 + day,
    title: '登录有礼',
    showType: ShowType.login,
    conditionList: [[day]],
    awardGroups: [
      [
        ...(day === 7 ? deerStones : []),
        [items.boundDiamond, 50 * day],
        [items.luckyToken, day],
        ...copperAndStones(day),
      ],
    ],
  })),
)

/** The rewards for the total of payments: materials for the god weapon, the outfit and the pet that the panel shows. */
const rechargeRewards = rows(
  OpenActivityTemplateInfo,
  [
    { points: 60, material: [items.godIron, 20] },
    { points: 680, material: [items.fashionTrim, 40] },
    { points: 1280, material: [items.monkeySoul, 5] },
  ].map(({ points, material }, i) => ({
    ...EVERY_DAY,
    id: 10201 + i,
    title: '齐天大圣',
    showType: ShowType.recharge,
    conditionList: [[points]],
    awardGroups: [[material, [items.soulPill, 10 * (i + 1)], [items.goldenBox, i + 1]]],
  })),
)

/** The rewards for signing in on holidays: one item for each day, and three for the last. */
const holidayAwards = [
  [[items.boundDiamond, 50]],
  [[items.strengthStone, 30]],
  [[items.luckyToken, 2]],
  [[pills.advance.universal, 20]],
  [[items.silverBox, 3]],
  [[items.soulPill, 5]],
  [
    [items.goldenBox, 2],
    [items.luckyBag, 7],
    [items.boundDiamond, 300],
  ],
]

const holidaySigns = rows(
  OpenActivityTemplateInfo,
  holidayAwards.map((awards, i) => ({
    ...EVERY_DAY,
    id: 11101 + i,
    title: '累计签到',
    showType: ShowType.holidaySign,
    awardGroups: [awards],
  })),
)

export default {
  openActivityTemplateList: [
    // The star races come first, because their red dot is shown on the first tab.
    ...companionRaces,
    ...offers,
    ...rankRaces,
    ...appearanceRush,
    ...loginGifts,
    ...rechargeRewards,
    ...holidaySigns,
  ],
} satisfies Tables
