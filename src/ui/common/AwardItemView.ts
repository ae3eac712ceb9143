import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { QVLabel } from '../widgets/QVLabel'
import { QVNode } from '../widgets/QVNode'
import { ItemGrid } from './ItemGrid'

/** A reward: item template and count, in either form. */
export type AwardEntry = readonly [templateId: number, count: number] | { templateId: number; count: number }

/** A row in a list of rewards: the item's icon, name and count. */
export class AwardItemView extends QVNode {
  constructor(entry: AwardEntry) {
    super('welfareZhuanShuGiftTipItemView.ExportJson')
    const [templateId, count] = 'templateId' in entry ? [entry.templateId, entry.count] : entry
    const template = gameData.allTemplates.itemTemplateList.getItem(templateId)
    const grid = this.own(new ItemGrid())
    grid.setMouseEnabled(false)
    grid.setIsShowCount(false)
    grid.setItemTemplateInfo(template)
    this.find('cell').addChild(grid)
    const nameLabel = this.find('nameLabel', QVLabel)
    nameLabel.text = template?.name ?? ''
    nameLabel.color = ColorType.getColorByQuality(template?.quality ?? 0)
    this.find('numLabel', QVLabel).text = `x ${facade.stringUtils.getWanCount(count)}`
  }
}
