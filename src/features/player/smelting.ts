import { gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { fileUnder } from '../../data/fileUnder'
import type { ItemInfo } from './ItemInfo'

/** So many of a stack. */
export type CountedItem = readonly [id: number, count: number]

/** Pieces that could be smelted, and what they would give. */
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
 * What the furnace may take from the bag: pieces that are worse than the worn ones, and apart from them those of the
 * character's equipment that are just as good. The best of appearance equipment always stays.
 */
export function findSmeltable(): [lesser: SmeltGroup, equal: SmeltGroup] {
  const { itemInfoList } = gameData
  const lesser = new SmeltGroup()
  const equal = new SmeltGroup()
  const better = new Map<number, ItemInfo[]>()
  for (const item of itemInfoList.bagTypeList[CommonStaticType.bagType_bagEquip]!) {
    const categoryId = item.template?.categoryId ?? 0
    if (CategoryType.isWaiXingEquip(categoryId)) {
      if (isWorse(item, categoryId)) lesser.add(item)
      else fileUnder(better, item.templateId, item)
    } else if (CategoryType.isEquip(categoryId)) {
      const worn = itemInfoList.getBodyEquipByType(categoryId)
      if (worn?.getQuality() === item.getQuality()) equal.add(item)
      else if (worn && worn.getQuality() > item.getQuality()) lesser.add(item)
    }
  }
  const templateIds = [...better.keys()].sort((one, other) => one - other)
  for (const templateId of templateIds) spareBest(better.get(templateId)!, lesser)
  return [lesser, equal]
}

/** No better than what the mount, the wing … wears in that place. */
function isWorse(item: ItemInfo, categoryId: number) {
  const [type = 0, place = 0] = CategoryType.getAdvanceEquipPlace(categoryId) ?? []
  const worn = gameData.advanceItemList.getItemByType(type)?.equipList.get(place)
  return worn !== undefined && item.getWaiXingFight() <= worn.getWaiXingFight()
}

/** One piece of the highest grade of each star count is never smelted. */
function spareBest(items: readonly ItemInfo[], group: SmeltGroup) {
  const best = new Map<number, ItemInfo>()
  for (const item of items) {
    const spared = best.get(item.quality)
    if (spared && item.qhLevel <= spared.qhLevel) {
      group.add(item)
      continue
    }
    if (spared) group.add(spared)
    best.set(item.quality, item)
  }
  for (const item of best.values()) if (item.count > 1) group.add(item, item.count - 1)
}

/** Of one piece. */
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
