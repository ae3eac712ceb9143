import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { LevelType } from '../../data/LevelType'
import { PanelTabType } from '../../data/PanelTabType'
import type { Color } from '../../engine/geometry'
import type { AdvanceEquipInfo } from '../../features/growth/AdvanceEquipInfo'
import type { ItemInfo } from '../../features/player/ItemInfo'
import type { QVLabel } from '../widgets/QVLabel'
import type { QVSprite } from '../widgets/QVSprite'
import { GoodsCell } from './GoodsCell'
import { RedDot } from './RedDot'

const SIZE = 72
const EMPTY_PLACE = 'icon/ui_defaultEquipIcon.png'

/** The tip with buttons, and the one without. */
const MODAL_TIP = 2
const FLASH_TIP = 1
/** What the copy window opens with. */
const EQUIP_COPY = 2

/** One place of a mount's, a wing's and the like: what is worn there, and whether the bag has something better. */
export class AdvanceEquipGrid extends GoodsCell {
  private equipInfo: AdvanceEquipInfo | null = null
  private panelType = 0
  private place = 0
  private isMyEquip = false
  /** In the bag: the best that can be put on now, and the next that needs more stars. */
  private canUseEquip: ItemInfo | null = null
  private nextUseEquip: ItemInfo | null = null

  private readonly redDot = new RedDot(this, this.offsetX + 32, this.offsetY + 32)
  private countBg: QVSprite | null = null
  private tipsLabel: QVLabel | null = null
  private addIcon: QVSprite | null = null

  constructor(isGround?: boolean, offsetX?: number, offsetY?: number) {
    super(isGround, offsetX, offsetY)
    this.setContentSize(SIZE, SIZE)
  }

  /** Only the own player's places show what the bag has for them. */
  setEquipInfo(
    equipInfo: AdvanceEquipInfo | null | undefined,
    panelType: number,
    place: number,
    isMyEquip = this.isMyEquip,
  ) {
    this.equipInfo = equipInfo ?? null
    this.setBaseItemInfo(equipInfo?.template ?? null)
    if (equipInfo) this.setStageFlag(equipInfo.star)
    else this.icon.setFrame(EMPTY_PLACE)
    this.panelType = panelType
    this.place = place
    this.isMyEquip = isMyEquip
    this.updateView()
    this.follow(facade.dispatcher, EventNames.common_testerItemUpdate, this.updateView)
    this.follow(facade.dispatcher, EventNames.guide_openRiderEquip, this.guideHandler)
  }

  /** Looks through the bag anew. */
  updateView() {
    if (!this.isMyEquip) return
    this.chooseEquips()
    if (this.canUseEquip) this.showHint('AdvanceEquipGrid.text1', ColorType.lightGreen)
    else if (this.nextUseEquip) this.showHint('AdvanceEquipGrid.text2', ColorType.system)
    else this.clearHint()
    this.setShowPop(this.canUseEquip !== null)
    this.setShowAddIcon(!this.equipInfo && !this.canUseEquip && !this.nextUseEquip)
  }

  setShowPop(value: boolean) {
    this.redDot.show(value)
  }

  setShowAddIcon(value: boolean) {
    if (value === (this.addIcon !== null)) return
    this.addIcon?.dispose()
    this.addIcon = value ? this.addSprite('icon/ui_plusIcon2.png', this.offsetX, this.offsetY, 4) : null
  }

  override dispose() {
    this.clearHint()
    this.setShowPop(false)
    this.setShowAddIcon(false)
    this.equipInfo = this.canUseEquip = this.nextUseEquip = null
    super.dispose()
  }

  protected getGrade() {
    return this.equipInfo?.quality ?? 0
  }

  /** A place for which the bag has something tells about that when it is pressed. */
  protected showTip() {
    if (!this.equipInfo || this.canUseEquip || this.nextUseEquip) return
    facade.tipsManager.showFlashAdvanceEquipTip(this.equipInfo, FLASH_TIP, this.getTipPos())
  }

  protected override clickHandler() {
    if (!this.isMyEquip) return
    const better = this.canUseEquip ?? this.nextUseEquip
    if (better) facade.tipsManager.showAdvanceEquipTip(better, MODAL_TIP)
    else if (!this.equipInfo) openCopies()
  }

  private guideHandler() {
    const isRidersFirst = this.panelType === CommonStaticType.style_Horse && this.place === 1
    if (!this.isMyEquip || !isRidersFirst) return
    // He may have touched more quickly than his bag is looked through.
    facade.playerInfoTester?.catchUp()
    if (this.canUseEquip) facade.tipsManager.showAdvanceEquipTip(this.canUseEquip, MODAL_TIP)
  }

  private chooseEquips() {
    this.canUseEquip = this.nextUseEquip = null
    const category = CategoryType.getAdvanceEquipCategoryId(this.panelType, this.place)
    const starCount = gameData.advanceItemList.getStarByType(this.panelType)
    const wornFight = this.equipInfo?.getWaiXingFight() ?? -1
    for (const item of facade.playerInfoTester?.advanceEquipList.get(category) ?? []) {
      const fight = item.getWaiXingFight()
      if (fight <= wornFight) continue
      if (starCount >= item.quality) {
        if (fight > (this.canUseEquip?.getWaiXingFight() ?? -1)) this.canUseEquip = item
      } else if (fight < (this.nextUseEquip?.getWaiXingFight() ?? Number.POSITIVE_INFINITY)) {
        this.nextUseEquip = item
      }
    }
  }

  private showHint(key: string, color: Readonly<Color>) {
    const y = this.offsetY - 26
    this.countBg ??= this.addSprite('countBg.png', this.offsetX, y, 2)
    if (!this.tipsLabel) {
      this.tipsLabel = facade.displayFactory.newQVLabel(18)
      this.tipsLabel.setPosition(this.offsetX, y)
      this.addChild(this.tipsLabel, 3)
    }
    this.tipsLabel.text = getText(key)
    this.tipsLabel.color = color
  }

  private clearHint() {
    this.countBg?.dispose()
    this.tipsLabel?.dispose()
    this.countBg = this.tipsLabel = null
  }
}

/** Where such equipment is won. */
function openCopies() {
  const level = LevelType.waiguanCopyLevel
  if ((gameData.selfPlayerInfo?.level ?? 0) >= level) {
    facade.layerManager.uiPanelContainer?.initTabs(PanelTabType.copyTab, PanelTabType.copy, EQUIP_COPY)
    return
  }
  facade.tipsManager.quickTip.show(getText('StoneGrid.text1', level))
}
