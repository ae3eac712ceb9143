import type { AllTemplates } from '../../data/AllTemplates'
import { CategoryType } from '../../data/CategoryType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { PropertyType } from '../../data/PropertyType'
import { PropertyValue } from '../../data/PropertyValue'
import type { TuJianTemplateInfo } from '../../data/templates/TuJianTemplateList'

/** The tables by which both the client and its server count what somebody has made of himself. */
type Tables = Pick<
  AllTemplates,
  | 'baoShiTemplateList'
  | 'baoShiEquipTemplateList'
  | 'fashionTemplateList'
  | 'rongluTemplateList'
  | 'tuJianTemplateList'
  | 'wuhunTemplateList'
>

/** How many stars a fashion has; 0 for one that he does not own. */
export type StarOf = (type: number, templateId: number) => number

/** The combat power of properties. */
export function sumFight(gains: readonly Pick<PropertyValue, 'id' | 'value'>[]) {
  return gains.reduce((sum, { id, value }) => sum + PropertyType.getFight(id, value), 0)
}

export function getSoulGains({ wuhunTemplateList }: Tables, level: number) {
  const totals = wuhunTemplateList.getTotalPropertyByLevel(level)
  return wuhunTemplateList._propertyTypeList.map((id, i) => new PropertyValue(id, totals[i] ?? 0))
}

export function getFurnaceGains({ rongluTemplateList }: Tables, level: number) {
  const row = rongluTemplateList.getInfo(level)
  return rongluTemplateList._propertyTypeList.map(id => new PropertyValue(id, row?.getProByType(id) ?? 0))
}

/** Of the gems in all slots that the player's level has opened. */
export function getStoneGains(
  tables: Tables,
  playerLevel: number,
  expOf: (categoryId: number, stoneType: number) => number,
) {
  const { baoShiTemplateList, baoShiEquipTemplateList } = tables
  return CategoryType.equipList.flatMap(categoryId => {
    const slots = baoShiEquipTemplateList.getTemplateInfoByType(categoryId)?.baoshiList ?? []
    return slots.flatMap(([stoneType = 0, openLevel = 0]) => {
      if (openLevel < 0 || playerLevel < openLevel) return []
      const exp = expOf(categoryId, stoneType)
      return baoShiTemplateList.getTemplateByTypeAndExp(stoneType, exp)?.atrrList.slice(0, 1) ?? []
    })
  })
}

// ---- fashions, the pages of the atlas, and sets

export function getFashionFight({ fashionTemplateList }: Tables, type: number, starOf: StarOf) {
  const rows = fashionTemplateList.getList(type) ?? []
  return rows.reduce(
    (sum, { templateId, stars }) => sum + (stars.get(starOf(type, templateId))?.fightValue ?? 0),
    0,
  )
}

/** What the cards of the atlas are worth, with what whole pages add. */
export function getAtlasFight(tables: Tables, starOf: StarOf) {
  const { tuJianList } = tables.tuJianTemplateList
  const cards = tuJianList.reduce((sum, { id }) => sum + getFashionFight(tables, id, starOf), 0)
  return cards + sumFight(getPageGains(tables, starOf))
}

export function getAtlasStars({ tuJianTemplateList, fashionTemplateList }: Tables, starOf: StarOf) {
  const cards = tuJianTemplateList.tuJianList.flatMap(({ id }) => fashionTemplateList.getList(id) ?? [])
  return cards.reduce((sum, { type, templateId }) => sum + starOf(type, templateId), 0)
}

/** A page is as far as its poorest card. */
export function getPageGains({ tuJianTemplateList, fashionTemplateList }: Tables, starOf: StarOf) {
  return tuJianTemplateList.tuJianList.flatMap(({ id, propertyList }) => {
    const cards = fashionTemplateList.getList(id) ?? []
    const property = cards[0]?.stars.get(1)?.attrStr[0]
    if (!property) return []
    const least = Math.min(...cards.map(({ templateId }) => starOf(id, templateId)))
    return [new PropertyValue(property.id, sumSteps(propertyList, least))]
  })
}

export function getSetGains({ tuJianTemplateList }: Tables, isMale: boolean, starOf: StarOf) {
  return tuJianTemplateList.huanZhuangList.flatMap(set => {
    const propertyId = set.propertyList[0]?.[1]
    if (propertyId === undefined) return []
    return [new PropertyValue(propertyId, sumSteps(set.propertyList, countSetPieces(set, isMale, starOf)))]
  })
}

/** How many of a set somebody owns. Women wear other clothes. */
export function countSetPieces({ fashionIdList }: TuJianTemplateInfo, isMale: boolean, starOf: StarOf) {
  const { style_fashion_cloth: CLOTH } = CommonStaticType
  return fashionIdList.filter(([type = 0, templateId = 0, womensId = 0]) => {
    return starOf(type, type === CLOTH && !isMale ? womensId : templateId) > 0
  }).length
}

/** Each step is a threshold, a property and its value. */
function sumSteps(steps: TuJianTemplateInfo['propertyList'], reached: number) {
  return steps.reduce((sum, [needed = 0, , value = 0]) => sum + (needed <= reached ? value : 0), 0)
}
