import { gameData } from '../../core/roots'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { SceneObjectInfo } from './SceneObjectInfo'

/** Something on the ground to pick up. */
export class DropInfo extends SceneObjectInfo {
  templateId = 0
  itemTemplate: ItemTemplateInfo | null = null
  /** 0 is nobody. */
  ownerId = 0
  /** Off once the server was asked for it: the client asks only once. */
  localPickEnable = true

  initTemplate(templateId: number) {
    this.templateId = templateId
    this.itemTemplate = gameData.allTemplates.itemTemplateList.getItem(templateId) ?? null
  }

  canPick() {
    if (!this.localPickEnable) return false
    return this.ownerId === 0 || this.ownerId === gameData.selfPlayerInfo?.userId
  }
}
