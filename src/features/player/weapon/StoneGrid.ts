import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { IconPathType } from '../../../data/IconPathType'
import { PropertyType } from '../../../data/PropertyType'
import type { PropertyValue } from '../../../data/PropertyValue'
import type { BaoShiTemplateInfo } from '../../../data/templates/BaoShiTemplateList'
import { GoodsProgressCell } from '../../../ui/common/GoodsProgressCell'
import { LEVEL_DIGITS } from '../../../ui/common/ItemGrid'
import { NumberView } from '../../../ui/common/NumberView'
import { OpacityEffect } from '../../../ui/common/OpacityEffect'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

const HALF_CELL_SIZE = 41
const BADGE_Z_ORDER = 5
const SELECTION_EFFECT = { frame: 'effect/effect_12.png', speed: -5 }

/** A gem slot. It shows the gem, its level, and how far the materials in the bags would upgrade it. */
export class StoneGrid extends GoodsProgressCell {
  private categoryId = 0
  private stoneType = 0
  /** The player's level that opens the slot; -1 until a slot is set. */
  private openLevel = -1
  private current: BaoShiTemplateInfo | undefined
  private next: BaoShiTemplateInfo | undefined
  private property: PropertyValue | undefined
  private levelBadge: LevelBadge | null = null
  private selectionEffect: OpacityEffect | null = null

  constructor() {
    super()
    this.setContentSize(2 * HALF_CELL_SIZE, 2 * HALF_CELL_SIZE)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.showProgress)
  }

  setInfo(categoryId: number, [stoneType = 0, openLevel = 0]: readonly number[]) {
    this.categoryId = categoryId
    this.stoneType = stoneType
    this.openLevel = openLevel
    this.findLevels()
    this.showGem()
    this.showProgress()
  }

  setSelect(isSelected: boolean) {
    if (isSelected === (this.selectionEffect !== null)) return
    this.selectionEffect = this.drop(this.selectionEffect)
    if (!isSelected) return
    this.selectionEffect = this.addOwn(new OpacityEffect(SELECTION_EFFECT.frame, SELECTION_EFFECT.speed))
    this.selectionEffect.move(HALF_CELL_SIZE, HALF_CELL_SIZE)
  }

  /** What the gem adds to the combat power. */
  getFight() {
    return this.property ? PropertyType.getFight(this.property.id, this.property.value) : 0
  }

  checkIsOpen() {
    return this.openLevel >= 0 && gameData.selfPlayerInfo!.level >= this.openLevel
  }

  /** Whether the player has enough materials for the gem's next level. */
  checkUpgrad() {
    return this.checkIsOpen() && gameData.furnaceInfo.checkStoneByTypeAndExp(this.stoneType, this.exp)
  }

  /** The next level of the gem, undefined at the top level. */
  getNextTemplate() {
    return this.next
  }

  /** The materials that the player has for the gem's next level. */
  getUpLevelList() {
    return gameData.furnaceInfo.findStoneMaterials(this.stoneType, this.exp).materials
  }

  /** The category of the equipment slot to which the gem belongs. */
  getEuipType() {
    return this.categoryId
  }

  getStoneType() {
    return this.stoneType
  }

  private get exp() {
    return gameData.furnaceInfo.getStoneExpByType(this.categoryId, this.stoneType)
  }

  /** A gem in a closed slot has no level yet. */
  private findLevels() {
    const { baoShiTemplateList } = gameData.allTemplates
    if (this.checkIsOpen()) {
      this.current = baoShiTemplateList.getTemplateByTypeAndExp(this.stoneType, this.exp)
      this.next = baoShiTemplateList.getNextTemplateByTypeAndExp(this.stoneType, this.exp)
    } else {
      this.current = undefined
      this.next = baoShiTemplateList.getTemplateByTypeAndLv(this.stoneType, 1)
    }
    this.property = this.current?.atrrList[0]
  }

  private showGem() {
    const isOpen = this.checkIsOpen()
    this.reveal(!isOpen, 'lockIcon', 'lockImg')
    this.reveal(isOpen, 'speedBg')
    this.setTexts({
      conditionLabel: isOpen ? '' : getText('StoneGrid.text1', this.openLevel),
      proName: this.property && PropertyType.getNameByType(this.property.id),
      proValue: this.property?.value,
    })
    if (isOpen) this.showLevelBadge(this.current?.level ?? 0)
    else this.levelBadge = this.drop(this.levelBadge)
    const icon = (this.current ?? this.next)?.icon
    this.showPicture(this.iconImg, icon ? facade.resPath.getIconPath(icon, IconPathType.item) : '')
  }

  private showLevelBadge(level: number) {
    this.levelBadge ??= this.addOwn(new LevelBadge(), BADGE_Z_ORDER)
    this.levelBadge.setLevel(level)
  }

  /** The first bar shows the gem's experience, the second one what the materials in the bags would add. */
  private showProgress() {
    const { exp } = this
    const { gain } = gameData.furnaceInfo.findStoneMaterials(this.stoneType, exp)
    const isOpen = this.checkIsOpen()
    const hasNextLevel = this.next !== undefined
    this.speedBar.setPercent(isOpen ? this.getLevelPercent(exp) : 0)
    this.nextSpeedBar.setPercent(isOpen && hasNextLevel ? this.getLevelPercent(exp + gain) : 0)
    this.reveal(this.checkUpgrad(), 'upgradeIcon')
  }

  /** The progress from the current level to the next one. */
  private getLevelPercent(exp: number) {
    if (!this.next) return 100
    const levelStart = this.current?.needExp ?? 0
    const levelEnd = this.next.needExp
    return Math.floor(((exp - levelStart) / (levelEnd - levelStart)) * 100)
  }
}

/** The gem's level in the upper left corner of its cell. */
class LevelBadge extends QVNode {
  private readonly number = this.addOwn(new NumberView())

  constructor() {
    super()
    const icon = this.addOwn(new QVSprite())
    icon.setFrame('flag/ui_levelIcon.png')
    icon.setPosition(22, 66)
    this.number.setType(LEVEL_DIGITS.set, null, LEVEL_DIGITS.scale)
    this.number.setAnchorPoint(0, 0.5)
    this.number.setPosition(35, 66)
  }

  setLevel(level: number) {
    this.number.setNumber(level)
  }
}
