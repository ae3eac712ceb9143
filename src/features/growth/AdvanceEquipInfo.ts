import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'

/** One piece of equipment of a mount, a wing and the like. */
export class AdvanceEquipInfo extends EventDispatcher {
  templateId = 0
  /** Missing for a piece that the item table does not know. */
  template: ItemTemplateInfo | null = null
  star = 0
  /** The grade, 0 to 2. */
  quality = 0

  setTemplateId(id: number) {
    if (id === this.templateId) return
    this.templateId = id
    this.template = gameData.allTemplates.itemTemplateList.getOtherItem(id) ?? null
  }

  init({ templateId, star, quality }: Pick<AdvanceEquipInfo, 'templateId' | 'star' | 'quality'>) {
    this.setTemplateId(templateId)
    this.star = star
    this.quality = quality
    return this
  }

  getWaiXingFight() {
    return CategoryType.getWaiXingFight(this.star, this.quality)
  }

  override dispose() {
    this.template = null
    super.dispose()
  }
}
