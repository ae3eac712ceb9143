import { gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { showItemName } from '../../ui/common/showItem'
import type { QVNode } from '../../ui/widgets/QVNode'

/**
 * Shows the name of a reward in the colour of its quality. `reward` contains a template id, a count and a level.
 * Appearance equipment of a higher level has a better colour.
 */
export function showAwardName(owner: QVNode, labelName: string, reward: readonly number[] = []) {
  const templateId = reward[0] ?? 0
  const level = reward[2] ?? 0
  const item = gameData.allTemplates.itemTemplateList.getItem(templateId)
  const isAppearanceEquipment = CategoryType.isWaiXingEquip(item?.categoryId ?? 0)
  const bonus = isAppearanceEquipment ? level : 0
  showItemName(owner, labelName, item && { name: item.name, quality: item.quality + bonus })
}
