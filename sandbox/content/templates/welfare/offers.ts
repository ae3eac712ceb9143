import { CommonStaticType } from '../../../../src/data/CommonStaticType'
import { OpenActivityTemplateInfo } from '../../../../src/data/templates/OpenActivityTemplateList'
import { copperAndStones } from '../../awards'
import { advanceEquipId, items, pills, UNIVERSAL } from '../../ids'
import { rows, type Tables } from '../../rows'

const upTo = (count: number, first = 1) => Array.from({ length: count }, (_, i) => first + i)

const FOR_EVER = 0x7fffffff
const EVERY_DAY = { openServerBegin: 1, openServerEnd: 9999, beginDate: 0, endDate: FOR_EVER }

/** A race for the stars of one companion on each weekday: the show type, the title, and the index of its pills in `pills`. */
const companionRaces = [
  [3, '坐骑冲阶', 1],
  [4, '仙宠冲阶', 0],
  [5, '飞羽冲阶', 3],
  [6, '足迹冲阶', 2],
  [7, '法宝冲阶', 4],
  [8, '阵灵冲阶', 5],
  [9, '神剑冲阶', 6],
] as const

const raceRows = companionRaces.flatMap(([showType, title, pill], day) =>
  rows(
    OpenActivityTemplateInfo,
    [5, 10, 20].map((stars, i) => ({
      ...EVERY_DAY,
      id: showType * 100 + i + 1,
      title,
      showType,
      openServerEnd: 8,
      conditionList: [[stars]],
      awardGroups: [
        [
          [pills.advance[pill], 10 * (i + 1)],
          [pills.potential[pill], 2 * (i + 1)],
          ...copperAndStones(i + 1),
        ],
      ],
      weeks: day + 1,
    })),
  ),
)

const RANK_RANGES = [
  [1, 1],
  [2, 3],
  [4, 10],
]

/** Races for ranks. Each range of places gets its reward by mail. */
const rankRaces = rows(
  OpenActivityTemplateInfo,
  ['家族争霸', '战力争锋', '图鉴收藏'].map((title, i) => ({
    ...EVERY_DAY,
    id: (10 + i) * 100 + 1,
    title,
    showType: 10 + i,
    openServerEnd: 8,
    conditionList: RANK_RANGES,
    awardGroups: RANK_RANGES.map((_, range) => copperAndStones(9 - 3 * range)),
  })),
)

const offers = rows(OpenActivityTemplateInfo, [
  { ...EVERY_DAY, id: 101, title: '特惠福袋', showType: 1 },
  { ...EVERY_DAY, id: 201, title: '首充双倍', showType: 2, openServerEnd: 8 },
])

const { style_Horse, style_Pet, style_Wind } = CommonStaticType

/**
 * Players who reach a number of stars with a companion get its equipment. Each entry has the companion's type, the stars and
 * the category of the first piece. These races have their own window; `endDate: 0` keeps them out of the tabs of the others.
 */
const equipmentRaces = rows(
  OpenActivityTemplateInfo,
  (
    [
      [style_Horse, 10, 211],
      [style_Pet, 10, 201],
      [style_Wind, 10, 231],
    ] as const
  ).map(([type, stars, category], i) => ({
    ...EVERY_DAY,
    id: 3001 + i,
    title: '外观冲阶',
    showType: 30,
    openServerBegin: 1 + 2 * i,
    openServerEnd: 3 + 2 * i,
    endDate: 0,
    conditionList: [[type, stars]],
    awardGroups: [upTo(4, category).map(id => [advanceEquipId(id), 1, 1, 10])],
  })),
)

/** Activates the white deer, which the panel shows beside the last login gift. */
const deerStones = [[items.skinStone, 5]]

const loginGifts = rows(
  OpenActivityTemplateInfo,
  upTo(7).map(day => ({
    ...EVERY_DAY,
    id: 10100 + day,
    title: '登录有礼',
    showType: 101,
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
const recharges = rows(
  OpenActivityTemplateInfo,
  [
    [60, items.godIron, 20],
    [680, items.fashionTrim, 40],
    [1280, items.monkeySoul, 5],
  ].map(([amount, thing, count], i) => ({
    ...EVERY_DAY,
    id: 10201 + i,
    title: '齐天大圣',
    showType: 102,
    conditionList: [[amount]],
    awardGroups: [
      [
        [thing, count],
        [items.soulPill, 10 * (i + 1)],
        [items.goldenBox, i + 1],
      ],
    ],
  })),
)

/** One item for each day, and three for the last. */
const holidayAwards = [
  [[items.boundDiamond, 50]],
  [[items.strengthStone, 30]],
  [[items.luckyToken, 2]],
  [[pills.advance[UNIVERSAL], 20]],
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
    showType: 111,
    awardGroups: [awards],
  })),
)

const openActivityRows = [
  // The companion races come first, because their red dot is shown on the first tab.
  ...raceRows,
  ...offers,
  ...rankRaces,
  ...equipmentRaces,
  ...loginGifts,
  ...recharges,
  ...holidaySigns,
]

export default { openActivityTemplateList: openActivityRows } satisfies Tables
