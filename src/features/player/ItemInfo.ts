import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { RollPropertyInfo } from '../../data/RollPropertyInfo'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'

/** An item: a stack in a bag, a worn piece, or an example that a panel shows. */
export class ItemInfo extends EventDispatcher {
  id = 0
  isBind = false
  count = 0
  /** `score` and `exist` are unused: the server does not send them. */
  score = 0
  exist = false
  /** When the item expires, in server milliseconds; 0 or less is never. */
  vaildDate = 0
  templateId = 0
  /** Null for an item that the item table does not know. */
  template: ItemTemplateInfo | null = null
  /** -1 until the server has sent it. */
  bagType = -1
  /** The quality of this piece. For appearance equipment, which companions wear, it is the number of stars. */
  quality = 0
  /** The strengthening level (强化). For appearance equipment it is the quality. */
  qhLevel = 0
  /** The random properties, by slot. */
  rollProperty = new Map<number, RollPropertyInfo>()

  setTemplateId(value: number) {
    if (this.templateId === value) return
    const template = gameData.allTemplates.itemTemplateList.getItem(value) ?? null
    if (this.isWornAndImproves(template)) facade.dispatcher.tell(EventNames.common_equipQualityUp)
    this.templateId = value
    this.template = template
  }

  /** False for an item that only the other career can use. */
  isForOwnCareer() {
    const { needCareer = 0 } = this.template ?? {}
    return needCareer === 0 || needCareer === gameData.selfPlayerInfo?.career
  }

  /** Whether the local player may use the item. With `isTip` a tip tells him why not. */
  getCanUse(isTip = false) {
    const player = gameData.selfPlayerInfo
    const { template } = this
    if (!player || !template) return false
    if (!this.isForOwnCareer()) {
      if (isTip) facade.tipsManager.quickTip.show('性别不符')
      return false
    }
    if (template.needLevel > player.level) {
      if (isTip) facade.tipsManager.quickTip.show(`${template.needLevel}级才能使用`)
      return false
    }
    return !this.outOfDate()
  }

  outOfDate() {
    return this.vaildDate > 0 && gameData.serverTime.getSystemTime() > this.vaildDate
  }

  getQuality() {
    return this.template?.quality ?? 0
  }

  getName() {
    return this.template?.name ?? ''
  }

  /** Tells all views of the item that its fields have changed. */
  updateInfo() {
    this.tell(EventNames.common_itemInfoUpdate)
  }

  getClone() {
    const clone = new ItemInfo()
    clone.id = this.id
    clone.isBind = this.isBind
    clone.count = this.count
    clone.score = this.score
    clone.exist = this.exist
    clone.vaildDate = this.vaildDate
    clone.templateId = this.templateId
    clone.template = this.template
    clone.bagType = this.bagType
    clone.quality = this.quality
    clone.qhLevel = this.qhLevel
    for (const [slot, property] of this.rollProperty) clone.rollProperty.set(slot, property.getClone())
    return clone
  }

  /** What a piece of appearance equipment adds to the combat power. */
  getWaiXingFight() {
    return CategoryType.getWaiXingFight(this.quality, this.qhLevel)
  }

  override dispose() {
    this.template = null
    this.rollProperty.clear()
    super.dispose()
  }

  /** Whether the item is worn, and the new template is a better piece of the same category. */
  private isWornAndImproves(newTemplate: ItemTemplateInfo | null) {
    const { template, bagType } = this
    if (bagType !== CommonStaticType.bagType_equip || !template || !newTemplate) return false
    return newTemplate.categoryId === template.categoryId && newTemplate.quality > template.quality
  }
}
