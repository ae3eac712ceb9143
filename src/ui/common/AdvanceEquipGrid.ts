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
import { AdvanceTipKind } from '../tips/AdvanceTipKind'
import type { QVLabel } from '../widgets/QVLabel'
import type { QVSprite } from '../widgets/QVSprite'
import { GoodsCell } from './GoodsCell'
import { playClickSound } from './onClick'
import { RedDot } from './RedDot'

const CELL_SIZE = 72
const EMPTY_SLOT_ICON = 'icon/ui_defaultEquipIcon.png'

/** The page of the copy window on which this equipment is won. */
const EQUIPMENT_COPY_PAGE = 2

/** An equipment slot of a companion. For the player's own companions it also hints at better pieces in the bag. */
export class AdvanceEquipGrid extends GoodsCell {
  private equipInfo: AdvanceEquipInfo | null = null
  private panelType = 0
  private place = 0
  private isMyEquip = false
  /** The strongest piece in the bag that is better than the worn one and can be put on now. */
  private usablePiece: ItemInfo | null = null
  /** The weakest piece in the bag that is better than the worn one, but requires a higher star of the companion. */
  private nextPiece: ItemInfo | null = null

  private readonly redDot = new RedDot(this, this.offsetX + 32, this.offsetY + 32)
  private hintBackground: QVSprite | null = null
  private hintLabel: QVLabel | null = null
  private addIcon: QVSprite | null = null

  constructor(isGround?: boolean, offsetX?: number, offsetY?: number) {
    super(isGround, offsetX, offsetY)
    this.setContentSize(CELL_SIZE, CELL_SIZE)
  }

  /** `isMyEquip` says that the companion belongs to the local player. `panelType` is its type, `place` the slot. */
  setEquipInfo(
    equipInfo: AdvanceEquipInfo | null | undefined,
    panelType: number,
    place: number,
    isMyEquip = this.isMyEquip,
  ) {
    this.equipInfo = equipInfo ?? null
    this.setBaseItemInfo(equipInfo?.template ?? null)
    if (equipInfo) this.setStageFlag(equipInfo.star)
    else this.icon.setFrame(EMPTY_SLOT_ICON)
    this.panelType = panelType
    this.place = place
    this.isMyEquip = isMyEquip
    this.updateView()
    this.follow(facade.dispatcher, EventNames.common_testerItemUpdate, this.updateView)
    this.follow(facade.dispatcher, EventNames.guide_openRiderEquip, this.guideHandler)
  }

  /** Searches the bag for better pieces and shows the hint for them. */
  updateView() {
    if (!this.isMyEquip) return
    this.findBetterPieces()
    if (this.usablePiece) this.showHint('AdvanceEquipGrid.text1', ColorType.lightGreen)
    else if (this.nextPiece) this.showHint('AdvanceEquipGrid.text2', ColorType.system)
    else this.clearHint()
    this.setShowPop(this.usablePiece !== null)
    this.setShowAddIcon(!this.equipInfo && !this.usablePiece && !this.nextPiece)
  }

  /** Shows or hides the red dot. */
  setShowPop(value: boolean) {
    this.redDot.show(value)
  }

  /** Shows or hides the plus sign in an empty slot. */
  setShowAddIcon(value: boolean) {
    if (value === (this.addIcon !== null)) return
    this.addIcon?.dispose()
    this.addIcon = value ? this.addPicture('icon/ui_plusIcon2.png', { zOrder: 4 }) : null
  }

  override dispose() {
    this.clearHint()
    this.setShowPop(false)
    this.setShowAddIcon(false)
    this.equipInfo = this.usablePiece = this.nextPiece = null
    super.dispose()
  }

  protected getGrade() {
    return this.equipInfo?.quality ?? 0
  }

  /** With a better piece in the bag there is no tooltip while pressing: the click opens the tip of that piece. */
  protected showTip() {
    if (!this.equipInfo || this.usablePiece || this.nextPiece) return
    facade.tipsManager.showFlashAdvanceEquipTip(this.equipInfo, AdvanceTipKind.flash, this.getTipPos())
  }

  protected override clickHandler() {
    const better = this.usablePiece ?? this.nextPiece
    const hasOnlyTooltip = this.equipInfo && !better
    if (!this.isMyEquip || hasOnlyTooltip) return
    playClickSound()
    if (better) facade.tipsManager.showAdvanceEquipTip(better, AdvanceTipKind.modal)
    else openEquipmentCopies()
  }

  /** Called by the tutorial. Opens the tip of a better piece for the first slot of the player's mount. */
  private guideHandler() {
    const isFirstMountSlot = this.panelType === CommonStaticType.style_Horse && this.place === 1
    if (!this.isMyEquip || !isFirstMountSlot) return
    // The bag is only searched from time to time, so it may contain a better piece that is not known yet.
    facade.playerInfoTester?.checkBagsNow()
    if (this.usablePiece) facade.tipsManager.showAdvanceEquipTip(this.usablePiece, AdvanceTipKind.modal)
  }

  private findBetterPieces() {
    const category = CategoryType.getAdvanceEquipCategoryId(this.panelType, this.place)
    const starCount = gameData.advanceItemList.getStarByType(this.panelType)
    const wornFight = this.equipInfo?.getWaiXingFight() ?? -1
    const piecesInBag = facade.playerInfoTester?.advanceEquipList.get(category) ?? []
    const betterPieces = piecesInBag.filter(piece => piece.getWaiXingFight() > wornFight)
    // `quality` of appearance equipment in the bag is the star that it requires.
    const usable = betterPieces.filter(piece => piece.quality <= starCount)
    const notYetUsable = betterPieces.filter(piece => piece.quality > starCount)
    this.usablePiece = sortByFight(usable, -1)[0] ?? null
    this.nextPiece = sortByFight(notYetUsable, 1)[0] ?? null
  }

  private showHint(key: string, color: Readonly<Color>) {
    this.hintBackground ??= this.addPicture('countBg.png', { up: -26, zOrder: 2 })
    if (!this.hintLabel) {
      this.hintLabel = facade.displayFactory.newQVLabel(18)
      this.hintLabel.setPosition(this.offsetX, this.offsetY - 26)
      this.addChild(this.hintLabel, 3)
    }
    this.hintLabel.text = getText(key)
    this.hintLabel.color = color
  }

  private clearHint() {
    this.hintBackground?.dispose()
    this.hintLabel?.dispose()
    this.hintBackground = this.hintLabel = null
  }
}

/** Sorts by combat power: with 1 the weakest piece comes first, with -1 the strongest. */
function sortByFight(pieces: readonly ItemInfo[], direction: 1 | -1) {
  return pieces.toSorted((one, other) => (one.getWaiXingFight() - other.getWaiXingFight()) * direction)
}

/** Opens the copies in which this equipment is won. */
function openEquipmentCopies() {
  const neededLevel = LevelType.waiguanCopyLevel
  if ((gameData.selfPlayerInfo?.level ?? 0) < neededLevel) {
    facade.tipsManager.quickTip.show(getText('StoneGrid.text1', neededLevel))
    return
  }
  const { copyTab, copy } = PanelTabType
  facade.layerManager.uiPanelContainer?.initTabs(copyTab, copy, EQUIPMENT_COPY_PAGE)
}
