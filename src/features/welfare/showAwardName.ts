import { gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { showItemName } from '../../ui/common/showItem'
import type { QVNode } from '../../ui/widgets/QVNode'

/** The name of an award: what, how many, how strong. Advance equipment is as good as it is strong. */
export function showAwardName(owner: QVNode, name: string, [id = 0, , level = 0]: readonly number[] = []) {
  const item = gameData.allTemplates.itemTemplateList.getItem(id)
  const isAdvance = CategoryType.isWaiXingEquip(item?.categoryId ?? 0)
  showItemName(owner, name, item && { name: item.name, quality: item.quality + (isAdvance ? level : 0) })
}
