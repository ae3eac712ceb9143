import { CommonStaticType } from './CommonStaticType'
import { getText } from './getText'

type Ids = readonly number[]

const from = (first: number, count = 8): Ids => Array.from({ length: count }, (_, i) => first + i)

/** Where the categories of each advance type's equipment begin; the place is added. */
const ADVANCE_EQUIP_BASES: readonly (readonly [type: number, base: number])[] = [
  [CommonStaticType.style_Pet, 200],
  [CommonStaticType.style_Horse, 210],
  [CommonStaticType.style_Foot, 220],
  [CommonStaticType.style_Wind, 230],
  [CommonStaticType.style_FaBao, 240],
  [CommonStaticType.style_ZhengLing, 250],
  [CommonStaticType.style_ShenJian, 260],
]

/** The name of each range of categories, by the first id above it. */
const NAMES: readonly (readonly [end: number, key: string])[] = [
  [1, 'itemTip.categoryType1'],
  [100, 'itemTip.categoryType2'],
  [210, 'itemTip.categoryType4'],
  [220, 'itemTip.categoryType3'],
  [230, 'itemTip.categoryType6'],
  [240, 'itemTip.categoryType5'],
  [250, 'itemTip.categoryType7'],
  [260, 'itemTip.categoryType8'],
  [270, 'itemTip.categoryType9'],
  [2000, 'itemTip.categoryType10'],
  [Number.POSITIVE_INFINITY, 'itemTip.categoryType1'],
]

/** Above these stars each star of advance equipment is worth more. */
const RICHER_ABOVE = [0, 25, 30, 35, 40, 45]
const SMELTING_VALUES = [1, 2, 5, 25, 50, 100, 200]

const LARGEST_STACK = 999

/** What kinds of items there are, and what their kind makes them worth. */
export const CategoryType = {
  // Places of the character's equipment
  WEAPON: 1,
  RING: 2,
  NECKLACK: 3,
  AMULET: 4,
  CLOTH: 5,
  CUFF: 6,
  CAESTUS: 7,
  SHOES: 8,
  equipList: from(1),

  BOX: 1001,
  COPPER: 1002,
  EXP: 1003,
  BANGGONG: 1004,
  RONGYU: 1005,
  ZUANSHI: 1006,
  DUIHUAN: 1007,
  CHENGHAO: 1008,
  XUNBAO_GOLD: 1009,
  DIAOLUOCOPPER: 1011,
  QIANGHUASHI: 1021,
  HUNSHI: 1022,
  ZUANSHIKA: 1023,
  ZHUANZHIKA: 1024,
  XIANLU: 1026,
  TONGXINJIE: 1027,
  JINLANPU: 1028,
  HUNPODAN: 1072,
  ACTIVITY: 1101,
  BINDZUANSHI: 1106,

  // Pills: pet, mount, foot print, wing, magic treasure, spirit, divine sword, and one for all of them
  JINJIEDAN: from(1031),
  CHENGZHANGDAN: from(1041),
  QIANNENG: from(1051),
  FEISHENG: from(1061),
  BAOSHI: from(1081, 6),

  /** What a star of advance equipment is worth, and how much more with each step of stars. */
  waixingEquipFight: [500, 300, 400, 400, 400, 400] as readonly number[],
  /** By the quality of advance equipment. */
  waixingEquipQuality: [1, 1.5, 3] as readonly number[],

  isEquip(id: number) {
    return id > 0 && id < 100
  },

  isWaiXingEquip(id: number) {
    return id > 200 && id < 300
  },

  isBaoshi(id: number) {
    return id > 1080 && id < 1100
  },

  /** Money, contribution and experience: whoever is given them has them at once, and they lie in no bag. */
  isAmount(id: number) {
    return AMOUNTS.includes(id)
  },

  /** Where such things lie: from strengthening stones to gems they are what the workshops of the game use up. */
  getBagType(id: number) {
    if (CategoryType.isEquip(id) || CategoryType.isWaiXingEquip(id)) return CommonStaticType.bagType_bagEquip
    const isMaterial = id >= CategoryType.QIANGHUASHI && id <= CategoryType.BAOSHI.at(-1)!
    return isMaterial ? CommonStaticType.bagType_material : CommonStaticType.bagType_common
  },

  /** How many of them share a place. Each piece of equipment is one of its kind. */
  getStackSize(id: number) {
    return CategoryType.getBagType(id) === CommonStaticType.bagType_bagEquip ? 1 : LARGEST_STACK
  },

  getAdvanceEquipCategoryId(type: number, place: number) {
    const found = ADVANCE_EQUIP_BASES.find(([advanceType]) => advanceType === type)
    return found ? found[1] + place : 0
  },

  /** The advance type and the place. */
  getAdvanceEquipPlace(id: number): [type: number, place: number] | null {
    const found = ADVANCE_EQUIP_BASES.find(([, base]) => id >= base && id < base + 10)
    return found ? [found[0], id % 10] : null
  },

  getCategoryName(id: number) {
    return getText(NAMES.find(([end]) => id < end)![1])
  },

  getNameByCategoryType(place: number) {
    if (!CategoryType.equipList.includes(place)) return ''
    return getText(`common.personEquipName${place}`)
  },

  /** What a piece of the character's equipment gives to the smelting pot. */
  getRenWuEquipRongLianByQuality(quality?: number) {
    return SMELTING_VALUES[quality ?? -1] ?? 0
  },

  getWaiXingFight(star: number, quality: number) {
    return sumStarFight(star) * CategoryType.waixingEquipQuality[quality]!
  },

  /** What a piece of advance equipment gives to the smelting pot. */
  getWaiXingEquipRongLianByQuality(star = 0, _quality?: number) {
    return Math.floor(sumStarFight(star) / 50)
  },
} as const

const AMOUNTS: readonly number[] = [
  CategoryType.EXP,
  CategoryType.COPPER,
  CategoryType.DIAOLUOCOPPER,
  CategoryType.ZUANSHI,
  CategoryType.BINDZUANSHI,
  CategoryType.RONGYU,
  CategoryType.BANGGONG,
]

function sumStarFight(star: number) {
  return CategoryType.waixingEquipFight.reduce(
    (sum, fight, step) => sum + Math.max(0, star - RICHER_ABOVE[step]!) * fight,
    0,
  )
}
