import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { IconPathType } from '../../../data/IconPathType'
import { PropertyType } from '../../../data/PropertyType'
import type { PropertyValue } from '../../../data/PropertyValue'
import type { BaoShiTemplateInfo } from '../../../data/templates/BaoShiTemplateList'
import { GoodsProgressCell } from '../../../ui/common/GoodsProgressCell'
import { NumberView } from '../../../ui/common/NumberView'
import { OpacityEffect } from '../../../ui/common/OpacityEffect'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const MIDDLE = 41
const BADGE_ORDER = 5
const LEVEL_DIGITS = 3
const MARK = { frame: 'effect/effect_12.png', speed: -5 }

/** A gem in one of the slots of a place: its level, and how far the materials in the bags would bring it. */
export class StoneGrid extends GoodsProgressCell {
  private categoryId = 0
  private stoneType = 0
  /** The player's level that opens the slot; -1 before the first gem. */
  private openLevel = -1
  private current: BaoShiTemplateInfo | undefined
  private next: BaoShiTemplateInfo | undefined
  private property: PropertyValue | undefined
  private badge: LevelBadge | null = null
  private mark: OpacityEffect | null = null

  constructor() {
    super()
    this.setContentSize(2 * MIDDLE, 2 * MIDDLE)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.showProgress)
  }

  setInfo(categoryId: number, [stoneType = 0, openLevel = 0]: readonly number[]) {
    const { baoShiTemplateList } = gameData.allTemplates
    Object.assign(this, { categoryId, stoneType, openLevel })
    const isOpen = this.checkIsOpen()
    const first = baoShiTemplateList.getTemplateByTypeAndLv(stoneType, 1)
    this.current = isOpen ? baoShiTemplateList.getTemplateByTypeAndExp(stoneType, this.exp) : undefined
    this.next = isOpen ? baoShiTemplateList.getNextTemplateByTypeAndExp(stoneType, this.exp) : first
    this.property = this.current?.atrrList[0]
    this.reveal(!isOpen, 'lockIcon', 'lockImg')
    this.reveal(isOpen, 'speedBg')
    this.setTexts({
      conditionLabel: isOpen ? '' : getText('StoneGrid.text1', openLevel),
      proName: this.property && PropertyType.getNameByType(this.property.id),
      proValue: this.property?.value,
    })
    this.setLevel(isOpen ? (this.current?.level ?? 0) : -1)
    const icon = (this.current ?? this.next)?.icon
    this.showPicture(this.iconImg, icon ? facade.resPath.getIconPath(icon, IconPathType.item) : '')
    this.showProgress()
  }

  setSelect(isSelected: boolean) {
    if (isSelected === (this.mark !== null)) return
    this.mark = this.drop(this.mark)
    if (!isSelected) return
    this.mark = this.addOwn(new OpacityEffect(MARK.frame, MARK.speed))
    this.mark.move(MIDDLE, MIDDLE)
  }

  /** What the gem adds to the combat value. */
  getFight() {
    return this.property ? PropertyType.getFight(this.property.id, this.property.value) : 0
  }

  checkIsOpen() {
    return this.openLevel >= 0 && gameData.selfPlayerInfo!.level >= this.openLevel
  }

  checkUpgrad() {
    return this.checkIsOpen() && gameData.furnaceInfo.checkStoneByTypeAndExp(this.stoneType, this.exp)
  }

  /** Nothing at the top level. */
  getNextTemplate() {
    return this.next
  }

  getUpLevelList() {
    return gameData.furnaceInfo.findStoneMaterials(this.stoneType, this.exp).materials
  }

  getEuipType() {
    return this.categoryId
  }

  getStoneType() {
    return this.stoneType
  }

  private get exp() {
    return gameData.furnaceInfo.getStoneExpByType(this.categoryId, this.stoneType)
  }

  private showProgress() {
    const isOpen = this.checkIsOpen()
    const { gain } = gameData.furnaceInfo.findStoneMaterials(this.stoneType, this.exp)
    this.speedBar.setPercent(isOpen ? this.getPercent(this.exp) : 0)
    this.nextSpeedBar.setPercent(isOpen && this.next ? this.getPercent(this.exp + gain) : 0)
    this.reveal(this.checkUpgrad(), 'upgradeIcon')
  }

  /** From this level to the next. */
  private getPercent(exp: number) {
    const from = this.current?.needExp ?? 0
    if (!this.next) return 100
    return Math.floor(((exp - from) / (this.next.needExp - from)) * 100)
  }

  private setLevel(level: number) {
    if (level < 0) this.badge = this.drop(this.badge)
    else {
      this.badge ??= this.addOwn(new LevelBadge(), BADGE_ORDER)
      this.badge.setLevel(level)
    }
  }
}

/** In the upper left corner. */
class LevelBadge extends QVNode {
  private readonly number = this.addOwn(new NumberView())

  constructor() {
    super()
    const icon = this.addOwn(new QVSprite())
    icon.setFrame('flag/ui_levelIcon.png')
    icon.setPosition(22, 66)
    this.number.setType(LEVEL_DIGITS)
    this.number.setAnchorPoint(0, 0.5)
    this.number.setPosition(35, 66)
  }

  setLevel(level: number) {
    this.number.setNumber(level)
  }
}
