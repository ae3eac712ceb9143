import { gameData } from '../../../core/roots'
import { PropertyType } from '../../../data/PropertyType'

/** What the player's looks of a type are worth. */
export function getFashionFight(type: number) {
  const owned = gameData.fashionInfo.getFashion(type)?.huaxingList.values() ?? []
  return [...owned].reduce((fight, { template }) => fight + (template?.fightValue ?? 0), 0)
}

/** The stars of all atlas cards, and what they are worth with what whole pages add. */
export function getAtlasFight() {
  const { tuJianTemplateList, fashionTemplateList } = gameData.allTemplates
  let stars = 0
  let fight = 0
  for (const { id, propertyList } of tuJianTemplateList.tuJianList) {
    const cards = fashionTemplateList.getList(id) ?? []
    if (cards.length === 0) continue
    const owned = cards.map(card => gameData.fashionInfo.getFashionInfo(id, card.templateId))
    for (const card of owned) {
      stars += card?.star ?? 0
      fight += card?.template?.fightValue ?? 0
    }
    // A page is as far as its poorest card.
    const least = Math.min(...owned.map(card => card?.star ?? 0))
    const bonus = propertyList.reduce(
      (sum, [needed = 0, , value = 0]) => sum + (needed <= least ? value : 0),
      0,
    )
    const property = cards[0]!.stars.get(1)?.attrStr[0]
    if (property) fight += PropertyType.getFight(property.id, bonus)
  }
  return { stars, fight }
}
