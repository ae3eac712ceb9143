import { CategoryType } from '../../../../src/data/CategoryType'
import { PropertyType } from '../../../../src/data/PropertyType'
import { PropertyValue } from '../../../../src/data/PropertyValue'
import { EquipTemplateInfo } from '../../../../src/data/templates/EquipTemplateInfo'
import { Career, Currency, equipId, figurePictures, icons, items } from '../../ids'
import { rows, type Tables } from '../../rows'

const { PU_GONG, PU_FANG, SHENG_MING, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType

/** The number of player levels from one tier of equipment to the next. */
const TIER_LEVELS = 20

const TIERS = ['青竹', '玄玉', '赤焰'] as const

/** The weapons of each career, one for each tier. */
const WEAPONS = [
  {
    career: Career.swordsman,
    name: '剑',
    icon: icons.sword,
    ids: [items.ironSword, items.jadeSword, items.flameSword],
    figures: [figurePictures.ironSword, figurePictures.jadeSword, figurePictures.flameSword],
  },
  {
    career: Career.maiden,
    name: '扇',
    icon: icons.fan,
    ids: [items.silkFan, items.jadeFan, items.phoenixFan],
    figures: [figurePictures.silkFan, figurePictures.jadeFan, figurePictures.phoenixFan],
  },
]

/** All slots except the weapon, with the properties that their pieces give. */
const OTHER_EQUIPMENT = [
  { place: CategoryType.RING, name: '指环', icon: icons.ring, gives: [PU_GONG, MING_ZHONG] },
  { place: CategoryType.NECKLACK, name: '项链', icon: icons.necklace, gives: [PU_GONG, BAO_JI] },
  { place: CategoryType.AMULET, name: '护符', icon: icons.amulet, gives: [SHENG_MING, JIAN_REN] },
  { place: CategoryType.CLOTH, name: '仙衣', icon: icons.robe, gives: [PU_FANG, SHENG_MING] },
  { place: CategoryType.CUFF, name: '护手', icon: icons.cuff, gives: [PU_FANG, BAO_JI] },
  { place: CategoryType.CAESTUS, name: '护腿', icon: icons.greaves, gives: [PU_FANG, JIAN_REN] },
  { place: CategoryType.SHOES, name: '云履', icon: icons.shoes, gives: [PU_FANG, SHAN_BI] },
] as const

/** The amounts of properties on a piece of the first tier. */
const FIRST_TIER_AMOUNTS = new Map<number, number>([
  [SHENG_MING, 200],
  [PU_GONG, 20],
  [PU_FANG, 20],
])
/** All other properties have smaller amounts, because each point of them is worth more combat power. */
const RARE_AMOUNT = 5

const propertyAmountOf = (property: number, tier: number) =>
  (FIRST_TIER_AMOUNTS.get(property) ?? RARE_AMOUNT) * 3 ** (tier - 1)

function equipmentFields(tier: number, propertyIds: readonly number[]) {
  return {
    quality: tier + 1,
    needLevel: Math.max(1, (tier - 1) * TIER_LEVELS),
    sellPrice: 100 * tier,
    sellType: Currency.copper,
    basePropertyList: propertyIds.map(
      property => new PropertyValue(property, propertyAmountOf(property, tier)),
    ),
  }
}

const weaponRows = WEAPONS.flatMap(({ career, name, icon, ids, figures }) =>
  rows(
    EquipTemplateInfo,
    TIERS.map((tierName, i) => ({
      templateId: ids[i],
      categoryId: CategoryType.WEAPON,
      needCareer: career,
      name: tierName + name,
      iconPath: icon,
      _picPath: figures[i],
      ...equipmentFields(i + 1, [PU_GONG, BAO_JI]),
    })),
  ),
)

const equipRows = OTHER_EQUIPMENT.flatMap(({ place, name, icon, gives }) =>
  rows(
    EquipTemplateInfo,
    TIERS.map((tierName, i) => ({
      templateId: equipId(place, i + 1),
      categoryId: place,
      name: tierName + name,
      iconPath: icon,
      ...equipmentFields(i + 1, gives),
    })),
  ),
)

export default { itemTemplateList: [...weaponRows, ...equipRows] } satisfies Tables
