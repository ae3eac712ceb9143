import { CategoryType } from '../../../../src/data/CategoryType'
import { PropertyType } from '../../../../src/data/PropertyType'
import { PropertyValue } from '../../../../src/data/PropertyValue'
import { BaoShiEquipTemplateInfo } from '../../../../src/data/templates/BaoShiEquipTemplateList'
import { BaoShiTemplateInfo } from '../../../../src/data/templates/BaoShiTemplateList'
import { gemId, icons } from '../../ids'
import { itemRow } from '../../itemRow'
import { numbersUpTo, rows, type Tables } from '../../rows'
import { openPanel } from '../../triggers'

const { PU_GONG, PU_FANG, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType

/** The kinds of gems, in the order of `GemKind`. Each level of a gem adds `perLevel` to its property. */
const GEMS = [
  { name: '攻击宝石', icon: icons.attackGem, property: PU_GONG, perLevel: 30 },
  { name: '暴击宝石', icon: icons.criticalGem, property: BAO_JI, perLevel: 8 },
  { name: '命中宝石', icon: icons.hitGem, property: MING_ZHONG, perLevel: 8 },
  { name: '防御宝石', icon: icons.defenceGem, property: PU_FANG, perLevel: 30 },
  { name: '闪避宝石', icon: icons.dodgeGem, property: SHAN_BI, perLevel: 8 },
  { name: '坚韧宝石', icon: icons.toughnessGem, property: JIAN_REN, perLevel: 8 },
]

/** The gems in the bag, in three grades. Each adds experience to a gem in a slot of the equipment, and is used up. */
const itemRows = GEMS.flatMap(({ name, icon }, i) =>
  [1, 2, 3].map(grade =>
    itemRow(gemId(i + 1, grade), {
      category: CategoryType.BAOSHI[i]!,
      name: `${grade}级${name}`,
      icon,
      about: '镶嵌后增加宝石经验。',
      quality: grade + 2,
      price: 100 * grade,
      gemExp: 10 * 4 ** (grade - 1),
      use: openPanel('popupBaoshiPanel'),
    }),
  ),
)

const MAX_GEM_LEVEL = 10

/** The levels of the gems in the slots of the equipment. */
const levelRows = GEMS.flatMap(({ property, perLevel, icon }, i) =>
  rows(
    BaoShiTemplateInfo,
    numbersUpTo(MAX_GEM_LEVEL).map(level => ({
      id: gemId(i + 1, level),
      type: i + 1,
      level,
      needExp: 20 * (2 ** level - 1),
      atrrList: [new PropertyValue(property, perLevel * level)],
      itemList: [1, 2, 3].map(grade => gemId(i + 1, grade)),
      icon: String(icon),
    })),
  ),
)

/** The player's level that opens the first, the second and the third slot of a piece of equipment. */
const SLOT_LEVELS = [48, 55, 65]

/** Which kind of gem fits into each slot of the equipment, and the player's level that opens the slot. */
const slotRows = rows(
  BaoShiEquipTemplateInfo,
  CategoryType.equipList.map((categoryId, i) => ({
    categoryId,
    baoshiList: SLOT_LEVELS.map((level, slot) => [((i + slot * 2) % GEMS.length) + 1, level]),
  })),
)

export default {
  itemTemplateList: itemRows,
  baoShiTemplateList: levelRows,
  baoShiEquipTemplateList: slotRows,
} satisfies Tables
