import { CategoryType } from '../../src/data/CategoryType'
import { CommonStaticType } from '../../src/data/CommonStaticType'
import { PropertyType } from '../../src/data/PropertyType'
import { EquipTemplateInfo } from '../../src/data/templates/EquipTemplateInfo'
import { PlayerPropertyRecord } from '../../src/net/PlayerRecords'
import { filled } from '../../src/net/wire'
import type { Role } from './Role'
import { findItemRow } from './rows'

const { PU_GONG, PU_FANG, SHENG_MING, MING_ZHONG, SHAN_BI, BAO_JI, JIAN_REN } = PropertyType

/** At level 1, and with each further level. */
const BASE: readonly (readonly [property: number, first: number, perLevel: number])[] = [
  [SHENG_MING, 600, 90],
  [PU_GONG, 60, 12],
  [PU_FANG, 30, 8],
  [MING_ZHONG, 10, 2],
  [SHAN_BI, 5, 1],
  [BAO_JI, 5, 1],
  [JIAN_REN, 5, 1],
]

/** What strengthening adds to a piece, in percent a level. */
const PERCENT_PER_STRENGTH = 10

/** Bonus on experience: none, in hundredths of a percent. */
const FULL_EXPERIENCE = 10000

/** Level and equipment make a character strong, and its weapon can be seen. */
export function updateStrength({ self, inventory }: Role) {
  const sums = new Map(
    BASE.map(([property, first, perLevel]) => [property, first + perLevel * (self.level - 1)]),
  )
  for (const item of inventory.listBag(CommonStaticType.bagType_equip)) {
    const row = findItemRow(item.templateId)
    if (!(row instanceof EquipTemplateInfo)) continue
    const factor = 1 + (item.qhLevel * PERCENT_PER_STRENGTH) / 100
    for (const { id, value } of row.basePropertyList)
      sums.set(id, (sums.get(id) ?? 0) + Math.round(value * factor))
  }
  const sum = (property: number) => sums.get(property) ?? 0
  const maxHP = sum(SHENG_MING)
  const wasUnhurt = self.properties.currentHp === self.properties.maxHP
  self.properties = filled(PlayerPropertyRecord, {
    maxHP,
    currentHp: wasUnhurt ? maxHP : Math.min(maxHP, self.properties.currentHp),
    attack: sum(PU_GONG),
    defense: sum(PU_FANG),
    propertys: [MING_ZHONG, SHAN_BI, BAO_JI, JIAN_REN].map(sum).concat(0, 0, 0, FULL_EXPERIENCE, 0, 0),
  })
  self.combat = Math.round([...sums].reduce((all, [id, value]) => all + PropertyType.getFight(id, value), 0))
  self.styles[CommonStaticType.style_Weapon] = inventory.findWorn(CategoryType.WEAPON)?.templateId ?? 0
}
