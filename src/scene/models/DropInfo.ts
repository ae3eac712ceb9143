import { gameData } from '../../core/roots'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { SceneObjectInfo } from './SceneObjectInfo'

/** An item on the ground to be picked up. */
export class DropInfo extends SceneObjectInfo {
  templateId = 0
  itemTemplate: ItemTemplateInfo | null = null
  /** Id of the only player who may pick up the drop; 0 means that everybody may. */
  ownerId = 0
  /** False once the client has requested this drop, so that it sends only one request. */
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
