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
  value = 0

  add(item: ItemInfo, count = item.count) {
    this.list.push([item.id, count])
    this.count += count
    this.value += count * getSmeltingValue(item)
  }
}

/**
 * Finds the pieces in the bag that the furnace may take. `worse` has the player's equipment of lower quality than the worn
 * piece, and equipment for mounts, wings etc. that is not needed. `equal` has the player's equipment of the same quality.
 */
export function findSmeltable(): [worse: SmeltGroup, equal: SmeltGroup] {
  const { itemInfoList } = gameData
  const worse = new SmeltGroup()
  const equal = new SmeltGroup()
  const betterByTemplateId = new Map<number, ItemInfo[]>()
  for (const item of itemInfoList.bagTypeList[CommonStaticType.bagType_bagEquip]!) {
    const categoryId = item.template?.categoryId ?? 0
    if (CategoryType.isWaiXingEquip(categoryId)) {
      if (isNoBetterThanWorn(item, categoryId)) worse.add(item)
      else addToList(betterByTemplateId, item.templateId, item)
    } else if (CategoryType.isEquip(categoryId)) {
      const worn = itemInfoList.getBodyEquipByType(categoryId)
      if (!worn) continue
      if (worn.getQuality() === item.getQuality()) equal.add(item)
      else if (worn.getQuality() > item.getQuality()) worse.add(item)
    }
  }
  const templateIds = [...betterByTemplateId.keys()].sort((one, other) => one - other)
  for (const templateId of templateIds) addAllButBest(betterByTemplateId.get(templateId)!, worse)
  return [worse, equal]
}

/** Whether the item is no better than the piece that the mount, the wings etc. wear in its place. */
function isNoBetterThanWorn(item: ItemInfo, categoryId: number) {
  const [type = 0, place = 0] = CategoryType.getAdvanceEquipPlace(categoryId) ?? []
  const worn = gameData.advanceItemList.getItemByType(type)?.equipList.get(place)
  return worn !== undefined && item.getWaiXingFight() <= worn.getWaiXingFight()
}

/** Adds all items but the best one of each star count, which the player may still want to use. */
function addAllButBest(items: readonly ItemInfo[], group: SmeltGroup) {
  const bestByStars = new Map<number, ItemInfo>()
  for (const item of items) {
    const best = bestByStars.get(item.quality)
    if (best && item.qhLevel <= best.qhLevel) {
      group.add(item)
      continue
    }
    if (best) group.add(best)
    bestByStars.set(item.quality, item)
  }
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
