import { gameData } from '../../core/roots'
import { addToList } from '../../data/addToList'
import { CategoryType } from '../../data/CategoryType'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { ItemInfo } from './ItemInfo'

/** A stack in the bags, and how many items of it. */
export type CountedItem = readonly [id: number, count: number]

/** Pieces that can be smelted together, how many there are, and how much furnace experience they give. */
export class SmeltGroup {
  readonly list: CountedItem[] = []
  count = 0
  experience = 0

  add(item: ItemInfo, count = item.count) {
    this.list.push([item.id, count])
    this.count += count
    this.experience += count * getSmeltingValue(item)
  }
}

/**
 * Finds the pieces in the bag that the furnace may take. `worse` has the character's equipment of lower quality than
 * the worn piece, and appearance equipment that no companion needs. `equal` has the character's equipment of the same
 * quality as the worn piece.
 */
export function findSmeltable(): [worse: SmeltGroup, equal: SmeltGroup] {
  const worse = new SmeltGroup()
  const equal = new SmeltGroup()
  const betterForCompanions: ItemInfo[] = []
  const equipmentBag = gameData.itemInfoList.bagTypeList[CommonStaticType.bagType_bagEquip]!
  for (const item of equipmentBag) {
    const comparison = compareWithWorn(item)
    if (comparison === 'worse') worse.add(item)
    if (comparison === 'equal') equal.add(item)
    if (comparison === 'betterForCompanion') betterForCompanions.push(item)
  }
  for (const samePieces of groupByTemplate(betterForCompanions)) addAllButBest(samePieces, worse)
  return [worse, equal]
}

/** Compares an item with the piece that the character or a companion wears. Null if the furnace must not take it. */
function compareWithWorn(item: ItemInfo) {
  const categoryId = item.template?.categoryId ?? 0
  if (CategoryType.isWaiXingEquip(categoryId)) {
    return isNoBetterThanCompanions(item, categoryId) ? 'worse' : 'betterForCompanion'
  }
  const worn = CategoryType.isEquip(categoryId) && gameData.itemInfoList.getBodyEquipByType(categoryId)
  if (!worn || item.getQuality() > worn.getQuality()) return null
  return item.getQuality() === worn.getQuality() ? 'equal' : 'worse'
}

/** Whether the companion for the item already wears a piece in the same slot that is at least as good. */
function isNoBetterThanCompanions(item: ItemInfo, categoryId: number) {
  const [type = 0, slot = 0] = CategoryType.getAdvanceEquipPlace(categoryId) ?? []
  const worn = gameData.advanceItemList.getItemByType(type)?.equipList.get(slot)
  return worn !== undefined && item.getWaiXingFight() <= worn.getWaiXingFight()
}

/** Lists pieces with the same template together, the lowest template id first. */
function groupByTemplate(items: readonly ItemInfo[]) {
  const itemsByTemplateId = new Map<number, ItemInfo[]>()
  for (const item of items) addToList(itemsByTemplateId, item.templateId, item)
  const groups = [...itemsByTemplateId].sort(([oneId], [otherId]) => oneId - otherId)
  return groups.map(([_templateId, sameItems]) => sameItems)
}

/** Adds all pieces, but spares the best one for each number of stars: the player may still want to use it. */
function addAllButBest(items: readonly ItemInfo[], group: SmeltGroup) {
  const bestByStars = new Map<number, ItemInfo>()
  for (const item of items) {
    const best = bestByStars.get(item.quality)
    const isNewBest = !best || item.qhLevel > best.qhLevel
    const worseOne = isNewBest ? best : item
    if (worseOne) group.add(worseOne)
    if (isNewBest) bestByStars.set(item.quality, item)
  }
  // Of a stack, a single piece is spared.
  for (const item of bestByStars.values()) if (item.count > 1) group.add(item, item.count - 1)
}

/** The furnace experience that one piece gives. */
export function getSmeltingValue({
  template,
  quality,
  qhLevel,
}: Pick<ItemInfo, 'template' | 'quality' | 'qhLevel'>) {
  if (!template) return 0
  return CategoryType.isWaiXingEquip(template.categoryId)
    ? CategoryType.getWaiXingEquipRongLianByQuality(quality, qhLevel)
    : CategoryType.getRenWuEquipRongLianByQuality(template.quality)
}
