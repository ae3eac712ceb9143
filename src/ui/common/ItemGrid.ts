import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { Color } from '../../engine/geometry'
import { ItemInfo } from '../../features/player/ItemInfo'
import type { QVLabel } from '../widgets/QVLabel'
import type { QVSprite } from '../widgets/QVSprite'
import { GoodsCell } from './GoodsCell'
import { NumberView } from './NumberView'

const LEVEL_DIGITS = 3
/** Longer numbers are written smaller. */
const MOST_COUNT_WIDTH = 72
/** In the small places of some layouts counts are written larger, to be read there, too. */
const LEAST_COUNT_SCALE = 0.9

const EQUIP_ORDER = 9

/** Whatever names an item: one of the player's, a kind, its id, or an award with its count. */
export type Item = ItemInfo | ItemTemplateInfo | number | Award | null | undefined
/** As rows and messages have them; a piece of equipment also states how strong it is. */
export type Award = readonly number[] | { readonly templateId: number; readonly count: number }

export interface ItemLook {
  /** In place of the item's own. */
  count?: number
  /** So many are needed: "3/5", in red where the player has too few. */
  need?: number
  /** What he has, where that is not what lies in his bags. */
  have?: number
  /** The strengthening is shown, too. */
  level?: boolean
}

/** Compared with what is worn: not at all, better, or as good and useful for washing. */
export type EquipFlag = 0 | 1 | 2
const EQUIP_FLAGS = ['', 'flag/ui_canEquipFlag.png', 'flag/ui_canWashFlag.png']

/** The cell of an item: its icon, how many there are, and what is special about this one. */
export class ItemGrid extends GoodsCell {
  private itemInfo: ItemInfo | null = null
  private countBg: QVSprite | null = null
  private countLabel: QVLabel | null = null
  private levelIcon: QVSprite | null = null
  private levelView: NumberView | null = null
  private isShowCount = true
  private isShowQHLevel = false
  private equipFlagType: EquipFlag = 0
  private equipFlag: QVSprite | null = null
  /** Stands for an award that is more than a kind and a count. */
  private made: ItemInfo | null = null

  /** In one call what the others below do one by one. */
  show(item: Item, { count, need, have, level }: ItemLook = {}) {
    if (level !== undefined) this.setIsShowQHLevel(level)
    const { info, template, ownCount } = this.read(item)
    if (info || this.itemInfo) this.setItemInfo(info)
    this.made?.dispose()
    this.made = info === item ? null : info
    if (!info) this.setItemTemplateInfo(template)
    if (!template) this.setCount(-1)
    else if (need !== undefined) {
      this.setNeedCount(have ?? gameData.itemInfoList.getCountByTempId(template.templateId), need)
    } else if (count !== undefined || !info) this.setCount(count ?? ownCount)
  }

  /** Follows the item until another one or none is set. */
  setItemInfo(itemInfo: ItemInfo | null) {
    this.itemInfo?.removeEventListener(EventNames.common_itemInfoUpdate, this.updateView, this)
    this.itemInfo = itemInfo
    itemInfo?.addEventListener(EventNames.common_itemInfoUpdate, this.updateView, this)
    this.updateView()
  }

  getItemInfo() {
    return this.itemInfo
  }

  /** For what nobody owns yet: rewards, materials, goods. */
  setItemTemplateInfo(template: ItemTemplateInfo | null | undefined) {
    this.setBaseItemInfo(template ?? null)
  }

  updateView() {
    const { itemInfo } = this
    const isAdvanceEquip = CategoryType.isWaiXingEquip(itemInfo?.template?.categoryId ?? 0)
    this.setItemTemplateInfo(itemInfo?.template)
    if (this.isShowCount || !itemInfo) this.setCount(itemInfo?.count ?? -1)
    if (itemInfo && isAdvanceEquip) this.setStageFlag(itemInfo.quality)
    else this.clearStageFlag()
    if (isAdvanceEquip || !itemInfo) this.setQHLevel(-1)
    else if (this.isShowQHLevel) this.setQHLevel(itemInfo.qhLevel)
  }

  /** Below 0 none is shown. */
  setCount(count: number) {
    if (count >= 0) {
      this.writeCount(facade.stringUtils.getWanCount(count))
      return
    }
    this.countLabel?.dispose()
    this.countBg?.dispose()
    this.countLabel = this.countBg = null
  }

  /** What the player has of what is needed. */
  setNeedCount(count: number, needCount: number) {
    const { stringUtils } = facade
    const color = count >= needCount ? ColorType.white : ColorType.red
    this.writeCount(`${stringUtils.getWanCount(count)}/${stringUtils.getNeedCount(needCount)}`, color)
  }

  /** The strengthening; 0 is not shown. */
  setQHLevel(level: number) {
    if (level > 0) {
      const y = this.offsetY + 25
      this.levelIcon ??= this.addSprite('flag/ui_plusIcon3.png', this.offsetX - 34, y, 3, 0)
      this.levelView ??= this.addLevelView(this.offsetX - 12, y)
      this.levelView.setNumber(level)
      return
    }
    this.levelIcon?.dispose()
    this.levelView?.dispose()
    this.levelIcon = this.levelView = null
  }

  setIsShowCount(value: boolean) {
    this.isShowCount = value
    if (!value) this.setCount(-1)
    else if (this.itemInfo) this.setCount(this.itemInfo.count)
  }

  getIsShowCount() {
    return this.isShowCount
  }

  setIsShowQHLevel(value: boolean) {
    this.isShowQHLevel = value
    if (!value) this.setQHLevel(-1)
    else if (this.itemInfo) this.setQHLevel(this.itemInfo.qhLevel)
  }

  setEquipFlagType(type: EquipFlag) {
    if (type === this.equipFlagType) return
    this.equipFlagType = type
    this.equipFlag?.dispose()
    this.equipFlag = type
      ? this.addSprite(EQUIP_FLAGS[type]!, this.offsetX - 19, this.offsetY + 19, EQUIP_ORDER)
      : null
  }

  /** Neither the tip nor a click any more. */
  setAllTouchEnabledFlase() {
    this.icon.setTouchEnabled(false)
  }

  override dispose() {
    this.setCount(-1)
    this.setQHLevel(-1)
    this.setEquipFlagType(0)
    super.dispose()
    this.itemInfo?.removeEventListener(EventNames.common_itemInfoUpdate, this.updateView, this)
    this.itemInfo = null
    this.made?.dispose()
  }

  protected getGrade() {
    const isAdvanceEquip = CategoryType.isWaiXingEquip(this.getInfo()?.categoryId ?? 0)
    return isAdvanceEquip ? (this.itemInfo?.qhLevel ?? 0) : 0
  }

  protected showTip() {
    const template = this.getInfo()
    if (this.itemInfo) facade.tipsManager.showItemFlashTip(this.itemInfo, this.getTipPos())
    else if (template) facade.tipsManager.showItemTempFlashTip(template, this.getTipPos())
  }

  private read(item: Item) {
    if (item instanceof ItemInfo) return { info: item, template: item.template, ownCount: item.count }
    if (!item) return { info: null, template: null, ownCount: -1 }
    if (item instanceof ItemTemplateInfo) return { info: null, template: item, ownCount: -1 }
    const award =
      typeof item === 'number' ? [item] : 'templateId' in item ? [item.templateId, item.count] : item
    const [id = 0, amount = 0, qhLevel, quality = 0] = award
    // Rows leave it open with 0.
    const count = amount > 0 ? amount : -1
    const template = gameData.allTemplates.itemTemplateList.getItem(id) ?? null
    if (qhLevel === undefined) return { info: null, template, ownCount: count }
    const info = Object.assign(new ItemInfo(), { templateId: id, template, count, qhLevel, quality })
    return { info, template, ownCount: count }
  }

  private writeCount(text: string, color?: Readonly<Color>) {
    const y = this.offsetY - 26
    this.countBg ??= this.addSprite('countBg.png', this.offsetX + 36, y, 2, 1)
    this.countLabel ??= this.addCountLabel(this.offsetX + 34, y)
    this.countLabel.text = text
    const scale = Math.max(1, LEAST_COUNT_SCALE / (this.parent?.scaleX ?? 1))
    this.countBg.scaleY = scale
    this.countLabel.setScale(Math.min(scale, MOST_COUNT_WIDTH / this.countLabel.width))
    if (color) this.countLabel.color = color
  }

  private addCountLabel(x: number, y: number) {
    const label = facade.displayFactory.newQVLabel(20, true)
    label.setAnchorPoint(1, 0.5)
    label.setPosition(x, y)
    this.addChild(label, 3)
    return label
  }

  private addLevelView(x: number, y: number) {
    const view = new NumberView()
    view.setType(LEVEL_DIGITS)
    view.setAnchorPoint(0, 0.5)
    view.setPosition(x, y)
    this.addChild(view, 2)
    return view
  }
}
