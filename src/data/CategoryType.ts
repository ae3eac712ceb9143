import { CommonStaticType } from './CommonStaticType'
import { getText } from './getText'

type CategoryIds = readonly number[]

const idsFrom = (first: number, count = 8): CategoryIds => Array.from({ length: count }, (_, i) => first + i)

/** The first category of each companion's appearance equipment. The category of a slot is this plus the slot number. */
const FIRST_CATEGORIES_OF_COMPANION_EQUIP: readonly { type: number; base: number }[] = [
  { type: CommonStaticType.style_Pet, base: 200 },
  { type: CommonStaticType.style_Horse, base: 210 },
  { type: CommonStaticType.style_Foot, base: 220 },
  { type: CommonStaticType.style_Wind, base: 230 },
  { type: CommonStaticType.style_FaBao, base: 240 },
  { type: CommonStaticType.style_ZhengLing, base: 250 },
  { type: CommonStaticType.style_ShenJian, base: 260 },
]

/** The text keys for the names of ranges of categories. `end` is the first id behind a range. */
const CATEGORY_NAME_KEYS: readonly { end: number; key: string }[] = [
  { end: 1, key: 'itemTip.categoryType1' }, // unknown
  { end: 100, key: 'itemTip.categoryType2' }, // equipment of the character
  { end: 210, key: 'itemTip.categoryType4' }, // of pets
  { end: 220, key: 'itemTip.categoryType3' }, // of mounts
  { end: 230, key: 'itemTip.categoryType6' }, // of footprints
  { end: 240, key: 'itemTip.categoryType5' }, // of wings
  { end: 250, key: 'itemTip.categoryType7' }, // of magic treasures
  { end: 260, key: 'itemTip.categoryType8' }, // of spirits
  { end: 270, key: 'itemTip.categoryType9' }, // of divine swords
  { end: 2000, key: 'itemTip.categoryType10' }, // all other items
  { end: Number.POSITIVE_INFINITY, key: 'itemTip.categoryType1' },
]

/** Above each of these star counts, a further star of appearance equipment is worth more combat power. */
const COMBAT_POWER_STEP_STARS = [0, 25, 30, 35, 40, 45]
/** The furnace experience for smelting a piece of the character's equipment. */
const SMELTING_VALUE_BY_QUALITY = [1, 2, 5, 25, 50, 100, 200]

const MAX_STACK_SIZE = 999

/** Item categories, and the rules that depend on them: bag, stack size, name, combat power and smelting value. */
export const CategoryType = {
  // Equipment slots of the character
  WEAPON: 1,
  RING: 2,
  NECKLACK: 3, // necklace
  AMULET: 4,
  CLOTH: 5,
  CUFF: 6, // hand guards
  CAESTUS: 7, // leg guards
  SHOES: 8,
  equipList: idsFrom(1),

  BOX: 1001,
  COPPER: 1002,
  EXP: 1003,
  BANGGONG: 1004, // club contribution
  RONGYU: 1005, // honour
  ZUANSHI: 1006, // diamonds
  DUIHUAN: 1007, // 兑换: stones that improve a re-rolled property
  CHENGHAO: 1008, // titles
  XUNBAO_GOLD: 1009, // gold of the treasure hunt
  DIAOLUOCOPPER: 1011, // copper dropped by monsters
  QIANGHUASHI: 1021, // strengthening stones
  HUNSHI: 1022, // soul stones, which unlock and upgrade outfits and atlas cards
  ZUANSHIKA: 1023, // diamond cards
  ZHUANZHIKA: 1024, // career change cards
  XIANLU: 1026, // nectar for the club's god tree
  TONGXINJIE: 1027, // love knots, which upgrade marriage rings
  JINLANPU: 1028, // brotherhood registers, which upgrade brotherhood tokens
  HUNPODAN: 1072, // soul pills for companions
  ACTIVITY: 1101, // items of events
  BINDZUANSHI: 1106, // bound diamonds

  // Pills for upgrading: one each for pet, mount, footprint, wings, magic treasure, spirit and divine sword, and one
  // for all
  JINJIEDAN: idsFrom(1031), // for the next star
  CHENGZHANGDAN: idsFrom(1041), // growth pills
  QIANNENG: idsFrom(1051), // potential pills
  FEISHENG: idsFrom(1061), // ascension pills: for the first star of a stage

  BAOSHI: idsFrom(1081, 6), // gems

  /**
   * The combat power that a star of appearance equipment adds: 500, for stars above 25 another 300, and so on with the
   * other values of `COMBAT_POWER_STEP_STARS`.
   */
  waixingEquipFight: [500, 300, 400, 400, 400, 400] as readonly number[],
  /** The factor for the combat power of appearance equipment, by quality. */
  waixingEquipQuality: [1, 1.5, 3] as readonly number[],

  /** Whether the category is equipment of the character. */
  isEquip(id: number) {
    return id > 0 && id < 100
  },

  /** Whether the category is appearance equipment, which companions wear. */
  isWaiXingEquip(id: number) {
    return id > 200 && id < 300
  },

  /** Whether the category is a kind of gem. */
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
    const equip = FIRST_CATEGORIES_OF_COMPANION_EQUIP.find(each => each.type === type)
    return equip ? equip.base + place : 0
  },

  /** The companion type and the equipment slot of a category. */
  getAdvanceEquipPlace(id: number): [type: number, place: number] | null {
    const equip = FIRST_CATEGORIES_OF_COMPANION_EQUIP.find(({ base }) => id >= base && id < base + 10)
    return equip ? [equip.type, id - equip.base] : null
  },

  getCategoryName(id: number) {
    const range = CATEGORY_NAME_KEYS.find(({ end }) => id < end)!
    return getText(range.key)
  },

  /** The name of an equipment slot of the character, such as "weapon". */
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
    return getAppearanceEquipPower(star) * CategoryType.waixingEquipQuality[quality]!
  },

  /** The furnace experience for smelting a piece of appearance equipment. */
  getWaiXingEquipRongLianByQuality(star = 0, _quality?: number) {
    return Math.floor(getAppearanceEquipPower(star) / 50)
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

function getAppearanceEquipPower(star: number) {
  return CategoryType.waixingEquipFight.reduce(
    (sum, fight, step) => sum + Math.max(0, star - COMBAT_POWER_STEP_STARS[step]!) * fight,
    0,
  )
}
