import type { AllTemplates } from '../../data/AllTemplates'
import { CategoryType } from '../../data/CategoryType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { PropertyType } from '../../data/PropertyType'
import { PropertyValue } from '../../data/PropertyValue'
import type { TuJianTemplateInfo } from '../../data/templates/TuJianTemplateList'

/** The template tables with which client and server calculate a player's bonuses in the same way. */
type Tables = Pick<
  AllTemplates,
  | 'baoShiTemplateList'
  | 'baoShiEquipTemplateList'
  | 'fashionTemplateList'
  | 'rongluTemplateList'
  | 'tuJianTemplateList'
  | 'wuhunTemplateList'
>

/** Looks up how many stars a player's outfit or card has; 0 if he does not own it. */
export type StarLookup = (type: number, templateId: number) => number

/** The combat power that these properties give together. */
export function sumCombatPower(properties: readonly Pick<PropertyValue, 'id' | 'value'>[]) {
  return properties.reduce((sum, { id, value }) => sum + PropertyType.getFight(id, value), 0)
}

export function getWeaponSoulBonuses({ wuhunTemplateList }: Tables, level: number) {
  const totals = wuhunTemplateList.getTotalPropertyByLevel(level)
  return wuhunTemplateList._propertyTypeList.map((id, i) => new PropertyValue(id, totals[i] ?? 0))
}

export function getFurnaceBonuses({ rongluTemplateList }: Tables, level: number) {
  const row = rongluTemplateList.getInfo(level)
  return rongluTemplateList._propertyTypeList.map(id => new PropertyValue(id, row?.getProByType(id) ?? 0))
}

/** The properties of all gems whose slots are open at the player's level. */
export function getGemBonuses(
  tables: Tables,
  playerLevel: number,
  getGemExp: (categoryId: number, gemType: number) => number,
) {
  const bonuses: PropertyValue[] = []
  for (const categoryId of CategoryType.equipList) {
    const gemSlots = tables.baoShiEquipTemplateList.getTemplateInfoByType(categoryId)?.baoshiList ?? []
    for (const [gemType = 0, openLevel = 0] of gemSlots) {
      if (openLevel < 0 || playerLevel < openLevel) continue
      const gemExp = getGemExp(categoryId, gemType)
      const gem = tables.baoShiTemplateList.getTemplateByTypeAndExp(gemType, gemExp)
      const [property] = gem?.atrrList ?? []
      if (property) bonuses.push(property)
    }
  }
  return bonuses
}

// ---- outfits, the atlas (图鉴) of collected cards, and outfit sets (幻装)

/** The combat power of all outfits or cards of one type that a player owns. */
export function getFashionCombatPower({ fashionTemplateList }: Tables, type: number, getStar: StarLookup) {
  const outfits = fashionTemplateList.getList(type) ?? []
  const fights = outfits.map(({ templateId, stars }) => stars.get(getStar(type, templateId))?.fightValue ?? 0)
  return fights.reduce((sum, fight) => sum + fight, 0)
}

/** The combat power of all cards in the atlas and of the bonuses for complete pages. */
export function getAtlasCombatPower(tables: Tables, getStar: StarLookup) {
  const { tuJianList } = tables.tuJianTemplateList
  const cards = tuJianList.reduce((sum, { id }) => sum + getFashionCombatPower(tables, id, getStar), 0)
  return cards + sumCombatPower(getAtlasPageBonuses(tables, getStar))
}

/** How many stars all cards of the atlas have together. */
export function getAtlasStars({ tuJianTemplateList, fashionTemplateList }: Tables, getStar: StarLookup) {
  const cards = tuJianTemplateList.tuJianList.flatMap(({ id }) => fashionTemplateList.getList(id) ?? [])
  return cards.reduce((sum, { type, templateId }) => sum + getStar(type, templateId), 0)
}

/** The bonus of an atlas page depends on its card with the fewest stars. */
export function getAtlasPageBonuses(
  { tuJianTemplateList, fashionTemplateList }: Tables,
  getStar: StarLookup,
) {
  return tuJianTemplateList.tuJianList.flatMap(({ id, propertyList }) => {
    const cards = fashionTemplateList.getList(id) ?? []
    const property = cards[0]?.stars.get(1)?.attrStr[0]
    if (!property) return []
    const fewestStars = Math.min(...cards.map(({ templateId }) => getStar(id, templateId)))
    return [new PropertyValue(property.id, sumReachedSteps(propertyList, fewestStars))]
  })
}

/** The bonus of an outfit set depends on how many of its pieces the player owns. */
export function getOutfitSetBonuses({ tuJianTemplateList }: Tables, isMale: boolean, getStar: StarLookup) {
  return tuJianTemplateList.huanZhuangList.flatMap(set => {
    const [_threshold, propertyId] = set.propertyList[0] ?? []
    if (propertyId === undefined) return []
    const pieces = countSetPieces(set, isMale, getStar)
    return [new PropertyValue(propertyId, sumReachedSteps(set.propertyList, pieces))]
  })
}

/** How many pieces of an outfit set a player owns. The clothes of a set differ for men and women. */
export function countSetPieces({ fashionIdList }: TuJianTemplateInfo, isMale: boolean, getStar: StarLookup) {
  const { style_fashion_cloth: CLOTH } = CommonStaticType
  return fashionIdList.filter(([type = 0, templateId = 0, womensId = 0]) => {
    const isWomensCloth = type === CLOTH && !isMale
    return getStar(type, isWomensCloth ? womensId : templateId) > 0
  }).length
}

/** Adds the values of all steps whose threshold is reached. A step is a threshold, a property id and a value. */
function sumReachedSteps(steps: TuJianTemplateInfo['propertyList'], progress: number) {
  const reached = steps.filter(([threshold = 0]) => threshold <= progress)
  return reached.reduce((sum, [_threshold, _propertyId, value = 0]) => sum + value, 0)
}
