import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'

/** A piece of appearance equipment, worn by a companion. */
export class AdvanceEquipInfo extends EventDispatcher {
  templateId = 0
  /** Null if the item table does not know the piece. */
  template: ItemTemplateInfo | null = null
  star = 0
  /** The quality grade, from 0 to 2. */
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

  /** What the piece adds to the combat power. */
  getWaiXingFight() {
    return CategoryType.getWaiXingFight(this.star, this.quality)
  }

  override dispose() {
    this.template = null
    super.dispose()
  }
}
