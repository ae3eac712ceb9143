import { gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { showItemName } from '../../ui/common/showItem'
import type { QVNode } from '../../ui/widgets/QVNode'

/**
 * Shows the name of an award, which is given as template id, count and level. Appearance equipment is coloured by its
 * level, too.
 */
export function showAwardName(owner: QVNode, name: string, [id = 0, , level = 0]: readonly number[] = []) {
  const item = gameData.allTemplates.itemTemplateList.getItem(id)
  const isAdvance = CategoryType.isWaiXingEquip(item?.categoryId ?? 0)
  showItemName(owner, name, item && { name: item.name, quality: item.quality + (isAdvance ? level : 0) })
}
