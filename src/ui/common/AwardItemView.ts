import { facade, gameData } from '../../core/roots'
import { QVNode } from '../widgets/QVNode'
import { showItemName, showItemPicture } from './showItem'

/** A reward with its item template and count, as an array or as an object. */
export type AwardEntry = readonly [templateId: number, count: number] | { templateId: number; count: number }

/** A row in a list of rewards: the item's icon, name and count. */
export class AwardItemView extends QVNode {
  constructor(entry: AwardEntry) {
    super('welfareZhuanShuGiftTipItemView.ExportJson')
    const [templateId, count] = 'templateId' in entry ? [entry.templateId, entry.count] : entry
    const template = gameData.allTemplates.itemTemplateList.getItem(templateId)
    showItemPicture(this, 'cell', template)
    showItemName(this, 'nameLabel', template)
    this.setTexts({ numLabel: `x ${facade.stringUtils.getWanCount(count)}` })
  }
}
