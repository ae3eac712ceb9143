import { CommonStaticType } from './CommonStaticType'
import { getText } from './getText'

type Ids = readonly number[]

const idsFrom = (first: number, count = 8): Ids => Array.from({ length: count }, (_, i) => first + i)

/** The first category of each companion's appearance equipment. The category of a slot is this plus the slot number. */
const COMPANION_EQUIP_BASES: readonly (readonly [type: number, base: number])[] = [
  [CommonStaticType.style_Pet, 200],
  [CommonStaticType.style_Horse, 210],
  [CommonStaticType.style_Foot, 220],
  [CommonStaticType.style_Wind, 230],
  [CommonStaticType.style_FaBao, 240],
  [CommonStaticType.style_ZhengLing, 250],
  [CommonStaticType.style_ShenJian, 260],
]

/** The names of ranges of categories. `end` is the first id behind a range. */
const NAME_KEYS_BY_RANGE: readonly (readonly [end: number, key: string])[] = [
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

/** Above each of these star counts, a further star of appearance equipment is worth more combat power. */
const FIGHT_STEP_STARS = [0, 25, 30, 35, 40, 45]
/** The furnace experience for smelting a piece of the character's equipment. */
const SMELTING_VALUE_BY_QUALITY = [1, 2, 5, 25, 50, 100, 200]

const MAX_STACK_SIZE = 999

/** Item categories, and the rules that depend on them: bag, stack size, name, combat power and smelting value. */
export const CategoryType = {
  // Equipment slots of the character
  WEAPON: 1,
  RING: 2,
  NECKLACK: 3,
  AMULET: 4,
  CLOTH: 5,
  CUFF: 6,
  CAESTUS: 7,
  SHOES: 8,
  equipList: idsFrom(1),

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

  // Pills for upgrading: one each for pet, mount, footprint, wings, magic treasure, spirit and divine sword, and one
  // for all
  JINJIEDAN: idsFrom(1031),
  CHENGZHANGDAN: idsFrom(1041),
  QIANNENG: idsFrom(1051),
  FEISHENG: idsFrom(1061),
  BAOSHI: idsFrom(1081, 6),

  /**
   * What a star of appearance equipment adds to its combat power, and the increase from each of `FIGHT_STEP_STARS` on.
   */
  waixingEquipFight: [500, 300, 400, 400, 400, 400] as readonly number[],
  /** The factor for the combat power of appearance equipment, by quality. */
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

  /** Money, club contribution and experience. They are credited to the player directly and need no place in a bag. */
  isCurrency(id: number) {
    return CURRENCIES.includes(id)
  },

  /** The bag for items of a category. Materials for upgrades are the categories from strengthening stones to gems. */
  getBagType(id: number) {
    if (CategoryType.isEquip(id) || CategoryType.isWaiXingEquip(id)) return CommonStaticType.bagType_bagEquip
    const isMaterial = id >= CategoryType.QIANGHUASHI && id <= CategoryType.BAOSHI.at(-1)!
    return isMaterial ? CommonStaticType.bagType_material : CommonStaticType.bagType_common
  },

  /** How many items share a bag slot. Equipment does not stack. */
  getStackSize(id: number) {
    return CategoryType.getBagType(id) === CommonStaticType.bagType_bagEquip ? 1 : MAX_STACK_SIZE
  },

  /** The category of a slot of a companion's appearance equipment, or 0 for an unknown companion type. */
  getAdvanceEquipCategoryId(type: number, place: number) {
    const found = COMPANION_EQUIP_BASES.find(([advanceType]) => advanceType === type)
    return found ? found[1] + place : 0
  },

  /** The companion type and the equipment slot of a category. */
  getAdvanceEquipPlace(id: number): [type: number, place: number] | null {
    const found = COMPANION_EQUIP_BASES.find(([, base]) => id >= base && id < base + 10)
    return found ? [found[0], id % 10] : null
  },

  getCategoryName(id: number) {
    return getText(NAME_KEYS_BY_RANGE.find(([end]) => id < end)![1])
  },

  getNameByCategoryType(place: number) {
    if (!CategoryType.equipList.includes(place)) return ''
    return getText(`common.personEquipName${place}`)
  },

  /** The furnace experience for smelting a piece of the character's equipment. */
  getRenWuEquipRongLianByQuality(quality?: number) {
    return SMELTING_VALUE_BY_QUALITY[quality ?? -1] ?? 0
  },

  /** The combat power of a piece of appearance equipment. */
  getWaiXingFight(star: number, quality: number) {
    return sumStarFight(star) * CategoryType.waixingEquipQuality[quality]!
  },

  /** The furnace experience for smelting a piece of appearance equipment. */
  getWaiXingEquipRongLianByQuality(star = 0, _quality?: number) {
    return Math.floor(sumStarFight(star) / 50)
  },
} as const

const CURRENCIES: readonly number[] = [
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
    (sum, fight, step) => sum + Math.max(0, star - FIGHT_STEP_STARS[step]!) * fight,
    0,
  )
}
