import { CategoryType } from '../../../../src/data/CategoryType'
import { PropertyType } from '../../../../src/data/PropertyType'
import { PropertyValue } from '../../../../src/data/PropertyValue'
import { BaoShiEquipTemplateInfo } from '../../../../src/data/templates/BaoShiEquipTemplateList'
import { BaoShiTemplateInfo } from '../../../../src/data/templates/BaoShiTemplateList'
import { gemId, icons } from '../../ids'
import { itemRow } from '../../itemRow'
import { rows, type Tables } from '../../rows'
import { openPanel } from '../../steps'

const { PU_GONG, PU_FANG, BAO_JI, JIAN_REN, MING_ZHONG, SHAN_BI } = PropertyType

const GEMS = [
  ['攻击宝石', icons.attackGem],
  ['暴击宝石', icons.criticalGem],
  ['命中宝石', icons.hitGem],
  ['防御宝石', icons.defenceGem],
  ['闪避宝石', icons.dodgeGem],
  ['坚韧宝石', icons.toughnessGem],
] as const

const itemRows = GEMS.flatMap(([name, icon], i) =>
  [1, 2, 3].map(level =>
    itemRow(gemId(i + 1, level), CategoryType.BAOSHI[i]!, `${level}级${name}`, icon, '镶嵌后增加宝石经验。', {
      quality: level + 2,
      price: 100 * level,
      propertys: [0, 0, 0, 10 * 4 ** (level - 1)],
      use: openPanel('popupBaoshiPanel'),
    }),
  ),
)

const GEM_LEVELS = 10
const GEM_KINDS = [
  { property: PU_GONG, perLevel: 30, icon: icons.attackGem },
  { property: BAO_JI, perLevel: 8, icon: icons.criticalGem },
  { property: MING_ZHONG, perLevel: 8, icon: icons.hitGem },
  { property: PU_FANG, perLevel: 30, icon: icons.defenceGem },
  { property: SHAN_BI, perLevel: 8, icon: icons.dodgeGem },
  { property: JIAN_REN, perLevel: 8, icon: icons.toughnessGem },
]

const baoShiRows = GEM_KINDS.flatMap(({ property, perLevel, icon }, i) =>
  rows(
    BaoShiTemplateInfo,
    Array.from({ length: GEM_LEVELS }, (_, step) => ({
      id: gemId(i + 1, step + 1),
      type: i + 1,
      level: step + 1,
      needExp: 20 * (2 ** (step + 1) - 1),
      atrrList: [new PropertyValue(property, perLevel * (step + 1))],
      itemList: [1, 2, 3].map(level => gemId(i + 1, level)),
      icon: String(icon),
    })),
  ),
)

/** The level that opens the first, the second and the third slot. */
const SLOT_LEVELS = [48, 55, 65]

const baoShiEquipRows = rows(
  BaoShiEquipTemplateInfo,
  CategoryType.equipList.map((categoryId, i) => ({
    categoryId,
    baoshiList: SLOT_LEVELS.map((level, slot) => [((i + slot * 2) % GEM_KINDS.length) + 1, level]),
  })),
)

export default {
  itemTemplateList: itemRows,
  baoShiTemplateList: baoShiRows,
  baoShiEquipTemplateList: baoShiEquipRows,
} satisfies Tables
