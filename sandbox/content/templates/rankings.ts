import { BossTemplateInfo } from '../../../src/data/templates/BossTemplateList'
import { ClubTreeAwardTemplateInfo } from '../../../src/data/templates/ClubTreeAwardTemplateList'
import { DouShenTemplateInfo } from '../../../src/data/templates/DouShenTemplateList'
import { FamilyTreasuresBaseTemplateInfo } from '../../../src/data/templates/FamilyTreasuresBaseTemplateList'
import { FamilyTreasuresBoxTemplateInfo } from '../../../src/data/templates/FamilyTreasuresBoxTemplateList'
import { RankAwardTemplateInfo } from '../../../src/data/templates/RankAwardTemplateList'
import { type Award, boundDiamonds, copper, honour, IMMORTAL_RANKS } from '../awards'
import { icons, items, monsters, titlePictures } from '../ids'
import { rows } from '../rows'

const PLACES = [
  [1, 1],
  [2, 2],
  [3, 3],
  [4, 10],
  [11, 50],
]

interface Ranking {
  /** The client's number of the ranking or event. */
  type: number
  /** First and last place, or a threshold twice. */
  places?: readonly (readonly number[])[]
  award(worth: number): Award[]
  /** Only the best gets it. */
  title?: keyof typeof titlePictures
  /** What must have been done, such as damage. */
  thresholds?: readonly number[]
}

const once = (values: readonly number[]) => values.map(value => [value, value])
const fame = (worth: number): Award[] => [honour(100 * worth), copper(20000 * worth)]
const clubThanks = (worth: number): Award[] => [
  [items.contribution, 100 * worth],
  [items.nectar, 2 * worth],
]
const DAMAGES = [100000, 500000, 2000000, 10000000]

const rankings: Ranking[] = [
  { type: 10, award: fame, title: 'champion' },
  { type: 12, award: clubThanks },
  // The three layers of the war god's event, from heaven down
  { type: 16, award: worth => fame(3 * worth) },
  { type: 28, award: worth => fame(2 * worth) },
  { type: 29, award: fame },
  { type: 17, award: clubThanks },
  { type: 18, award: fame },
  { type: 25, award: fame, title: 'kingOfWar' },
  { type: 30, award: fame, title: 'melee' },
  // Boxes that open with the day's activity points; the last one with a full bar
  {
    type: 20,
    places: once([30, 60, 90, 120]),
    award: worth => [boundDiamonds(10 * worth), [items.strengthStone, 5 * worth]],
  },
  { type: 21, places: once([1, 2, 3, 4]), thresholds: DAMAGES, award: fame },
  { type: 23, places: once([1, 2, 3, 4]), thresholds: DAMAGES, award: clubThanks },
  { type: 26, places: once([1, 2, 3, 4]), thresholds: DAMAGES, award: worth => [copper(30000 * worth)] },
  { type: 32, places: once([1, 2, 3, 4]), thresholds: DAMAGES, award: worth => [[items.silverBox, worth]] },
]

const ranks = Array.from({ length: IMMORTAL_RANKS }, (_, i) => i + 1)

const titleId = (name: keyof typeof titlePictures) => Number(titlePictures[name].picture.slice(1))

export const rankAwardRows = rows(
  RankAwardTemplateInfo,
  rankings.flatMap(({ type, places = PLACES, award, title, thresholds }) =>
    ranks.flatMap(stage =>
      places.map(([minLevel, maxLevel], i) => {
        // Of places the first is the best, of thresholds the last
        const worth = stage + (places === PLACES ? places.length - i : i + 1)
        return {
          id: type * 1000 + stage * 10 + i,
          type,
          stage,
          minLevel,
          maxLevel,
          tittleId: title && i === 0 ? titleId(title) : 0,
          awardList: award(worth),
          exCondition: thresholds ? [thresholds[i]] : [],
          exAwardList: thresholds ? award(worth) : [],
        }
      }),
    ),
  ),
)

/** Who guards the places of the arena until players take them. */
export const douShenRows = rows(DouShenTemplateInfo, [
  { min: 1, max: 3, fight: 900000, hp: 2000000, level: 80 },
  { min: 4, max: 10, fight: 500000, hp: 1000000, level: 70 },
  { min: 11, max: 50, fight: 200000, hp: 400000, level: 60 },
  { min: 51, max: 200, fight: 80000, hp: 150000, level: 50 },
  { min: 201, max: 2000, fight: 30000, hp: 60000, level: 45 },
])

export const worldBossRows = rows(BossTemplateInfo, [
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

/** The last is the full tree. */
export const clubTreeRows = rows(
  ClubTreeAwardTemplateInfo,
  [100, 300, 600, 1000].map((value, i) => ({
    id: i + 1,
    value,
    items: [
      [items.contribution, 50 * (i + 1)],
      [items.woodenBox, i + 1],
    ],
  })),
)

const HOUR = 3600

export const treasureBaseRows = rows(FamilyTreasuresBaseTemplateInfo, [
  { id: 1, wabao_times: 5, wabao_cd: HOUR, help_times: 10, fresh_cd: HOUR },
])

export const treasureBoxRows = rows(
  FamilyTreasuresBoxTemplateInfo,
  [
    { name: '青铜宝箱', icon: icons.woodenBox, award: items.woodenBox },
    { name: '白银宝箱', icon: icons.silverBox, award: items.silverBox },
    { name: '黄金宝箱', icon: icons.goldenBox, award: items.goldenBox },
  ].map(({ name, icon, award }, i) => ({
    id: i + 1,
    stage: i + 1,
    name,
    icon,
    need_time: 2 * HOUR * (i + 1),
    common_award: [[award, 1], copper(20000 * (i + 1)), [items.strengthStone, 5 * (i + 1)]],
    cost_per_10: 100,
    wabao_cost: 10 * (i + 1),
    help_cd: HOUR / 2,
  })),
)
