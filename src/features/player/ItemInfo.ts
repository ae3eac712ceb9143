import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { RollPropertyInfo } from '../../data/RollPropertyInfo'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'

/** One item: a stack in a bag, a worn piece, or something that a panel only shows. */
export class ItemInfo extends EventDispatcher {
  id = 0
  isBind = false
  count = 0
  score = 0
  exist = false
  /** Until when it can be used, in milliseconds; 0 or less is for ever. */
  vaildDate = 0
  templateId = 0
  /** Missing for an item that the item table does not know. */
  template: ItemTemplateInfo | null = null
  /** -1 until the server says where it lies. */
  bagType = -1
  /** Of this piece; for appearance equipment its stars. */
  quality = 0
  /** The strengthen level; for appearance equipment its quality. */
  qhLevel = 0
  rollProperty = new Map<number, RollPropertyInfo>()

  setTemplateId(value: number) {
    if (this.templateId === value) return
    const template = gameData.allTemplates.itemTemplateList.getItem(value) ?? null
    if (this.isBetterWorn(template)) {
      facade.dispatcher.tell(EventNames.common_equipQualityUp)
    }
    this.templateId = value
    this.template = template
  }

  /** Not so for what only the other career uses. */
  isForOwnCareer() {
    const { needCareer = 0 } = this.template ?? {}
    return needCareer === 0 || needCareer === gameData.selfPlayerInfo?.career
  }

  /** Whether the own player may use it. */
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

  /** Its fields were read anew. */
  updateInfo() {
    this.tell(EventNames.common_itemInfoUpdate)
  }

  getClone() {
    const { id, isBind, count, score, exist, vaildDate, templateId, template, bagType, quality, qhLevel } =
      this
    const fields = {
      id,
      isBind,
      count,
      score,
      exist,
      vaildDate,
      templateId,
      template,
      bagType,
      quality,
      qhLevel,
    }
    const clone = Object.assign(new ItemInfo(), fields)
    for (const [place, property] of this.rollProperty) clone.rollProperty.set(place, property.getClone())
    return clone
  }

  /** What a piece of appearance equipment adds to the combat value. */
  getWaiXingFight() {
    return CategoryType.getWaiXingFight(this.quality, this.qhLevel)
  }

  override dispose() {
    this.template = null
    this.rollProperty.clear()
    super.dispose()
  }

  private isBetterWorn(template: ItemTemplateInfo | null) {
    if (this.bagType !== CommonStaticType.bagType_equip || !this.template || !template) return false
    return this.template.categoryId === template.categoryId && template.quality > this.template.quality
  }
}
