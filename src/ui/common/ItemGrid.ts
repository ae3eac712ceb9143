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

/** For levels in the corner of a cell. */
export const LEVEL_DIGITS = { set: 3, scale: 0.7 }
/** Wider counts are scaled down. */
const MAX_COUNT_WIDTH = 72
/** The smallest scale of a count on the screen: in layouts that shrink the cell, the count is enlarged. */
const MIN_COUNT_SCALE = 0.9

const EQUIP_FLAG_Z_ORDER = 9

/** Everything that can be shown in a cell: an item of the player, a template or its id, or a reward. */
export type Item = ItemInfo | ItemTemplateInfo | number | Award | null | undefined
/** A reward as in table rows: id, count, and for equipment also its strengthening level and quality. */
export type Award = readonly number[] | { readonly templateId: number; readonly count: number }

export interface ItemLook {
  /** Shown instead of the item's own count. */
  count?: number
  /** Shows owned and needed count, such as "3/5", in red if the player has too few. */
  need?: number
  /** The owned count for `need`. By default the items in the bags are counted. */
  have?: number
  /** Also shows the strengthening level. */
  showsLevel?: boolean
}

/** The result of the comparison with the worn piece: 0 for no flag, 1 for better, 2 for useful to re-roll. */
export type EquipFlag = 0 | 1 | 2
const EQUIP_FLAGS = ['', 'flag/ui_canEquipFlag.png', 'flag/ui_canWashFlag.png']

/** For `setCount` and `setQHLevel`: shows no number. */
const HIDDEN = -1

/** The cell of an item: icon, count, strengthening level and flags. */
export class ItemGrid extends GoodsCell {
  private itemInfo: ItemInfo | null = null
  private countBg: QVSprite | null = null
  private countLabel: QVLabel | null = null
  private levelIcon: QVSprite | null = null
  private levelView: NumberView | null = null
  private isShowCount = true
  private showsStrengtheningLevel = false
  private equipFlagType: EquipFlag = 0
  private equipFlag: QVSprite | null = null
  /** The item that was created to show a reward with strengthening level and quality. */
  private awardItem: ItemInfo | null = null

  /** Creates a cell without tooltip and click. Its owner can make it a button: `onClick(cell.getTouchObj(), …)`. */
  static withoutListener(isGround = false) {
    return new ItemGrid(isGround, undefined, undefined, false, false)
  }

  /** Shows any kind of item or reward. After this call no other setter is needed. */
  show(item: Item, { count, need, have, showsLevel }: ItemLook = {}) {
    if (showsLevel !== undefined) this.setIsShowQHLevel(showsLevel)
    // Otherwise the item's own count would replace the given one when the item changes.
    this.isShowCount = count === undefined && need === undefined
    const { info, template, ownCount } = resolveItem(item)
    const isTemporary = info !== null && info !== item
    this.showResolved(info, template, isTemporary)
    if (!template) {
      this.setCount(HIDDEN)
    } else if (need !== undefined) {
      const owned = have ?? gameData.itemInfoList.getCountByTempId(template.templateId)
      this.setNeedCount(owned, need)
    } else if (count !== undefined) {
      this.setCount(count)
    } else if (!info) {
      // With an `ItemInfo` the cell already shows its count.
      this.setCount(ownCount)
    }
  }

  /** `isTemporary` means that `info` was only created to show a reward. The cell disposes it then. */
  private showResolved(info: ItemInfo | null, template: ItemTemplateInfo | null, isTemporary: boolean) {
    if (info || this.itemInfo) this.setItemInfo(info)
    this.awardItem?.dispose()
    this.awardItem = isTemporary ? info : null
    if (!info) this.setItemTemplateInfo(template)
  }

  /** The cell is updated when the item changes, until another item or null is set. */
  setItemInfo(itemInfo: ItemInfo | null) {
    this.itemInfo?.removeEventListener(EventNames.common_itemInfoUpdate, this.updateView, this)
    this.itemInfo = itemInfo
    itemInfo?.addEventListener(EventNames.common_itemInfoUpdate, this.updateView, this)
    this.updateView()
  }

  getItemInfo() {
    return this.itemInfo
  }

  /** Shows an item that is not in a bag, such as a reward or goods in a shop. */
  setItemTemplateInfo(template: ItemTemplateInfo | null | undefined) {
    this.setBaseItemInfo(template ?? null)
  }

  updateView() {
    const { itemInfo } = this
    this.setItemTemplateInfo(itemInfo?.template)
    if (!itemInfo) {
      this.setCount(HIDDEN)
      this.setQHLevel(HIDDEN)
      this.clearStageFlag()
      return
    }
    if (this.isShowCount) this.setCount(itemInfo.count)
    if (CategoryType.isWaiXingEquip(itemInfo.template?.categoryId ?? 0)) {
      // `quality` of appearance equipment in the bag is the star that it requires.
      this.setStageFlag(itemInfo.quality)
      this.setQHLevel(HIDDEN)
      return
    }
    this.clearStageFlag()
    if (this.showsStrengtheningLevel) this.setQHLevel(itemInfo.qhLevel)
  }

  /** Hides the count if it is negative. */
  setCount(count: number) {
    if (count >= 0) {
      this.showCountText(facade.stringUtils.getWanCount(count))
      return
    }
    this.countLabel?.dispose()
    this.countBg?.dispose()
    this.countLabel = this.countBg = null
  }

  /** Shows owned and needed count, in red if the player has too few. */
  setNeedCount(count: number, needCount: number) {
    const { stringUtils } = facade
    const color = count >= needCount ? ColorType.white : ColorType.red
    this.showCountText(`${stringUtils.getWanCount(count)}/${stringUtils.getNeedCount(needCount)}`, color)
  }

  /** Shows the strengthening level, if it is above 0. */
  setQHLevel(level: number) {
    if (level > 0) {
      this.levelIcon ??= this.addPicture('flag/ui_plusIcon3.png', {
        right: -34,
        up: 25,
        zOrder: 3,
        anchorX: 0,
      })
      this.levelView ??= this.addLevelView(this.offsetX - 12, this.offsetY + 25)
      this.levelView.setNumber(level)
      return
    }
    this.levelIcon?.dispose()
    this.levelView?.dispose()
    this.levelIcon = this.levelView = null
  }

  setIsShowCount(value: boolean) {
    this.isShowCount = value
    if (!value) this.setCount(HIDDEN)
    else if (this.itemInfo) this.setCount(this.itemInfo.count)
  }

  getIsShowCount() {
    return this.isShowCount
  }

  /** Switches the strengthening level (强化) on or off. */
  setIsShowQHLevel(value: boolean) {
    this.showsStrengtheningLevel = value
    if (!value) this.setQHLevel(HIDDEN)
    else if (this.itemInfo) this.setQHLevel(this.itemInfo.qhLevel)
  }

  setEquipFlagType(type: EquipFlag) {
    if (type === this.equipFlagType) return
    this.equipFlagType = type
    this.equipFlag?.dispose()
    const place = { right: -19, up: 19, zOrder: EQUIP_FLAG_Z_ORDER }
    this.equipFlag = type ? this.addPicture(EQUIP_FLAGS[type]!, place) : null
  }

  /** Switches off tooltip and click. */
  setAllTouchEnabledFlase() {
    this.icon.setTouchEnabled(false)
  }

  override dispose() {
    this.setCount(HIDDEN)
    this.setQHLevel(HIDDEN)
    this.setEquipFlagType(0)
    super.dispose()
    this.itemInfo?.removeEventListener(EventNames.common_itemInfoUpdate, this.updateView, this)
    this.itemInfo = null
    this.awardItem?.dispose()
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

  private showCountText(text: string, color?: Readonly<Color>) {
    this.countBg ??= this.addPicture('countBg.png', { right: 36, up: -26, zOrder: 2, anchorX: 1 })
    this.countLabel ??= this.addCountLabel(this.offsetX + 34, this.offsetY - 26)
    this.countLabel.text = text
    const scale = Math.max(1, MIN_COUNT_SCALE / (this.parent?.scaleX ?? 1))
    this.countBg.scaleY = scale
    this.countLabel.setScale(Math.min(scale, MAX_COUNT_WIDTH / this.countLabel.width))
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
    view.setType(LEVEL_DIGITS.set, null, LEVEL_DIGITS.scale)
    view.setAnchorPoint(0, 0.5)
    view.setPosition(x, y)
    this.addChild(view, 2)
    return view
  }
}

interface ResolvedItem {
  /** Set if there is more to show than template and count: for an item of the player, and for rewards with a level. */
  info: ItemInfo | null
  template: ItemTemplateInfo | null
  ownCount: number
}

function resolveItem(item: Item): ResolvedItem {
  if (!item) return { info: null, template: null, ownCount: HIDDEN }
  if (item instanceof ItemInfo) return { info: item, template: item.template, ownCount: item.count }
  if (item instanceof ItemTemplateInfo) return { info: null, template: item, ownCount: HIDDEN }
  if (typeof item === 'number') return resolveAward([item])
  return resolveAward('templateId' in item ? [item.templateId, item.count] : item)
}

/** Reads a reward in the form that it has in table rows, see `Award`. */
function resolveAward([templateId = 0, amount = 0, qhLevel, quality = 0]: readonly number[]): ResolvedItem {
  // A count of 0 in a table row means that no count is shown.
  const count = amount > 0 ? amount : HIDDEN
  const template = gameData.allTemplates.itemTemplateList.getItem(templateId) ?? null
  if (qhLevel === undefined) return { info: null, template, ownCount: count }
  const info = Object.assign(new ItemInfo(), { templateId, template, count, qhLevel, quality })
  return { info, template, ownCount: count }
}
