import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { AwardTemplateInfo } from '../../../src/data/templates/AwardTemplateList'
import { LieMoTemplateInfo } from '../../../src/data/templates/LieMoTemplateList'
import { LuckyTreasureTemplateInfo } from '../../../src/data/templates/LuckyTreasureTemplateList'
import { NewlyGuideTemplateInfo } from '../../../src/data/templates/NewlyGuideTemplateList'
import { OpenActivityTemplateInfo } from '../../../src/data/templates/OpenActivityTemplateList'
import { advanceEquipId, gemId, items, npcs, pills } from '../ids'
import { rows } from '../rows'
import { monsterRows } from './monsters'

type Award = number[]

// ---- awards

const RANKS = 10

/** Copper and stones, more with every step. */
const steadyAward = (step: number): Award[] => [
  [items.copper, 10000 * step],
  [items.strengthStone, 5 * step],
]

interface AwardKind {
  type: number
  conditions: (number | string)[]
  award(step: number): Award[]
}

const upTo = (count: number, first = 1) => Array.from({ length: count }, (_, i) => first + i)
const bosses = monsterRows.filter(monster => monster.isBoss).map(monster => monster.id)

const awardKinds: AwardKind[] = [
  // Star boxes of the cultivation copy, boxes of the demon tower's floors
  { type: 1, conditions: [5, 10, 15], award: steadyAward },
  { type: 2, conditions: [10, 20, 30, 45, 60, 75, 95, 115, 135], award: steadyAward },
  // What the bosses of the divine generals and of the bounties leave
  {
    type: 3,
    conditions: bosses,
    award: step => [[items.atlasPage, 2 * step], [items.godIron, step], ...steadyAward(step)],
  },
  { type: 25, conditions: bosses, award: step => [[items.washStone, step], ...steadyAward(step)] },
  // The month card's gift of each day, by immortal rank
  {
    type: 5,
    conditions: upTo(RANKS),
    award: step => [
      [items.boundDiamond, 50 + 10 * step],
      [items.copper, 20000 * step],
    ],
  },
  // For those who come back, from the second rank on: experience, and what lies beside it
  { type: 6, conditions: upTo(RANKS - 1).map(rank => rank * 50000), award: steadyAward },
  // One award for each rank
  { type: 7, conditions: [1], award: () => upTo(RANKS).map(rank => [items.silverBox, rank]) },
  // Stars of the atlas, appearances that were collected
  { type: 22, conditions: [5, 15, 30], award: step => [[items.godIron, 5 * step]] },
  { type: 23, conditions: [2, 4, 6], award: step => [[items.fashionTrim, 10 * step]] },
  {
    type: 24,
    conditions: [''],
    award: () => [
      [items.boundDiamond, 100],
      [items.goldenBox, 1],
    ],
  },
]

export const awardRows = awardKinds.flatMap(({ type, conditions, award }) =>
  rows(
    AwardTemplateInfo,
    conditions.map((condition, i) => ({
      id: type * 100 + i + 1,
      type,
      condition: String(condition),
      awardList: award(i + 1),
    })),
  ),
)

// ---- the first days of a server, and the holiday

const FOR_EVER = 0x7fffffff
const EVERY_DAY = { openServerBegin: 1, openServerEnd: 9999, beginDate: 0, endDate: FOR_EVER }

/** Each weekday one of the seven advance types is raced: show type, title, and the pill that the winner needs. */
const races = [
  [3, '坐骑冲阶', 1],
  [4, '仙宠冲阶', 0],
  [5, '飞羽冲阶', 3],
  [6, '足迹冲阶', 2],
  [7, '法宝冲阶', 4],
  [8, '阵灵冲阶', 5],
  [9, '神剑冲阶', 6],
] as const

const raceRows = races.flatMap(([showType, title, pill], day) =>
  rows(
    OpenActivityTemplateInfo,
    [5, 10, 20].map((stars, i) => ({
      ...EVERY_DAY,
      id: showType * 100 + i + 1,
      title,
      showType,
      conditionList: [[stars]],
      awardGroups: [
        [[pills.advance[pill], 10 * (i + 1)], [pills.potential[pill], 2 * (i + 1)], ...steadyAward(i + 1)],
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

/** Rank races, which pay each range by mail. */
const rankRaces = rows(
  OpenActivityTemplateInfo,
  ['家族争霸', '仙位争锋', '图鉴收藏'].map((title, i) => ({
    ...EVERY_DAY,
    id: (10 + i) * 100 + 1,
    title,
    showType: 10 + i,
    openServerEnd: 8,
    conditionList: RANK_RANGES,
    awardGroups: RANK_RANGES.map((_, range) => steadyAward(9 - 3 * range)),
  })),
)

const offers = rows(OpenActivityTemplateInfo, [
  { ...EVERY_DAY, id: 101, title: '特惠福袋', showType: 1 },
  { ...EVERY_DAY, id: 201, title: '免费钻石', showType: 2, openServerEnd: 8 },
])

const { style_Horse, style_Pet, style_Wind } = CommonStaticType

/**
 * Reach so many stars with one advance type and take its equipment: type, stars, first piece of the equipment. This race
 * has a window of its own; without an end it makes no tab among the others.
 */
const chongJie = rows(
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

const loginGifts = rows(
  OpenActivityTemplateInfo,
  upTo(7).map(day => ({
    ...EVERY_DAY,
    id: 10100 + day,
    title: '登录有礼',
    showType: 101,
    conditionList: [[day]],
    awardGroups: [[[items.boundDiamond, 50 * day], [items.luckyToken, day], ...steadyAward(day)]],
  })),
)

const recharges = rows(
  OpenActivityTemplateInfo,
  [100, 500, 2000].map((amount, i) => ({
    ...EVERY_DAY,
    id: 10201 + i,
    title: '齐天大圣',
    showType: 102,
    conditionList: [[amount]],
    awardGroups: [
      [
        [items.godIron, 20 * (i + 1)],
        [items.fashionTrim, 20 * (i + 1)],
        [items.goldenBox, i + 1],
      ],
    ],
  })),
)

const holidaySigns = rows(
  OpenActivityTemplateInfo,
  upTo(7).map(day => ({
    ...EVERY_DAY,
    id: 11100 + day,
    title: '欢乐签到',
    showType: 111,
    awardGroups: [
      [
        [items.luckyBag, day],
        [items.boundDiamond, 30 * day],
      ],
    ],
  })),
)

export const openActivityRows = [
  ...offers,
  ...raceRows,
  ...rankRaces,
  ...chongJie,
  ...loginGifts,
  ...recharges,
  ...holidaySigns,
]

// ---- games of chance and exchange

export const luckyTreasureRows = rows(
  LuckyTreasureTemplateInfo,
  [1, 2].map(round => ({
    id: round,
    showItemList: [
      [items.goldenBox, round],
      [items.copper, 50000 * round],
      [items.godIron, 5 * round],
      [items.strengthStone, 10 * round],
      [gemId(1, 2), round],
      [items.boundDiamond, 50 * round],
      [items.soulPill, 2 * round],
      [items.washStone, 3 * round],
      [items.fashionTrim, 5 * round],
      [items.diamond, 500 * round],
    ],
    needItemId: items.luckyToken,
    oneFee: round,
    tenFee: 9 * round,
    itemList: [
      [items.silverBox, 1, 10],
      [items.silverBox, 3, 30],
      [items.goldenBox, 1, 60],
      [items.goldenBox, 3, 100],
    ],
  })),
)

/** Every exchange is paid with both. */
const souls = (ofDemons: number, ofDevils: number) => [
  [items.demonSoul, ofDemons],
  [items.devilSoul, ofDevils],
]

export const lieMoRows = rows(LieMoTemplateInfo, [
  { id: 1, materialList: souls(10, 5), productList: [[items.soulPill, 1]] },
  { id: 2, materialList: souls(30, 15), productList: [[items.godIron, 5]] },
  { id: 3, materialList: souls(50, 25), productList: [[items.goldenBox, 1]] },
])

// ---- the guide

/** Walking to an NPC. */
const WALK = 3

/** The first steps follow the opening talk and the welcome gift. */
export const newlyGuideRows = rows(NewlyGuideTemplateInfo, [
  { id: 53, x: 480, y: 320, callbackType: WALK, param: [npcs.elder.id] },
  { id: 54, x: 480, y: 320, callbackType: WALK, param: [npcs.elder.id] },
])
