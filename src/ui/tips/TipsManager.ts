import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { EventNames } from '../../data/EventNames'
import type { TipStoneInfoList } from '../../data/TipStoneInfoList'
import type { FashionTemplateInfo } from '../../data/templates/FashionTemplateList'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { SkillTemplateInfo } from '../../data/templates/SkillTemplateList'
import type { Point } from '../../engine/geometry'
import type { AdvanceEquipInfo } from '../../features/growth/AdvanceEquipInfo'
import { ItemInfo } from '../../features/player/ItemInfo'
import type { SkillItem } from '../../features/player/SkillItem'
import type { QVPanel } from '../widgets/QVPanel'
import { AdvanceEquipTip, AdvanceTipKind } from './AdvanceEquipTip'
import { DanFlashTip } from './DanFlashTip'
import { FaceTip } from './FaceTip'
import { FLASH_TIP_HEIGHT, FLASH_TIP_WIDTH, FlashTip } from './FlashTip'
import { ItemTip } from './ItemTip'
import { PlayerMenuTip } from './PlayerMenuTip'
import type { MenuTarget } from './playerActions'
import { QuickTip } from './QuickTip'
import { ShenBingFlashTip } from './ShenBingFlashTip'
import { StringTip } from './StringTip'

type FlashTipPanel = QVPanel & { getTipHeight(): number }

const FLASH_ORDER = 98
/** Between the finger and the tip beside it. */
const GAP = 45

/**
 * Opens and closes all tips. There is at most one that stays until the player closes it, and one that shows while a
 * finger rests on something; neither minds the other.
 */
export class TipsManager {
  readonly quickTip = new QuickTip()
  private flashTip: QVPanel | null = null
  private tip: QVPanel | null = null

  constructor() {
    facade.dispatcher.addEventListener(EventNames.common_closeOtherPanel, this.closeAll, this)
  }

  // ---- tips that stay; a call without anything to show leaves the open one alone

  showBagItemTip(itemInfo?: ItemInfo | null) {
    if (!itemInfo) return
    if (CategoryType.isWaiXingEquip(itemInfo.template?.categoryId ?? 0)) {
      this.showAdvanceEquipTip(itemInfo, AdvanceTipKind.modal)
      return
    }
    this.hide()
    const tip = new ItemTip()
    tip.setInfo(itemInfo)
    this.show(tip, false)
  }

  showStringTip(content?: string | null, width?: number) {
    if (!content) return
    this.hide()
    const tip = new StringTip(width)
    tip.setString(content)
    this.show(tip)
  }

  showPlayerMenuTip(type: number, info: MenuTarget | null | undefined, pos?: Readonly<Point> | null) {
    if (!info) return
    this.hide()
    const tip = new PlayerMenuTip(type, info)
    tip.setPos(pos)
    this.show(tip, false)
  }

  showAdvanceEquipTip(info: ItemInfo | AdvanceEquipInfo | null | undefined, type?: AdvanceTipKind) {
    const piece = readAdvanceEquip(info)
    if (!piece) return
    this.hide()
    const tip = new AdvanceEquipTip()
    tip.setInfo(piece.template, piece.star, piece.quality, type, piece.itemInfo)
    this.show(tip)
  }

  showFaceTip(pos: Readonly<Point>, callback?: ((sign: string) => unknown) | null, executor?: unknown) {
    this.hide()
    const tip = new FaceTip(callback, executor)
    tip.setPosition(pos.x, pos.y)
    this.show(tip, false)
  }

  hide() {
    const { tip } = this
    this.tip = null
    tip?.dispose()
  }

  // ---- tips beside the finger; every call closes the open one first

  showFlashAdvanceEquipTip(
    info: ItemInfo | AdvanceEquipInfo | null | undefined,
    type: AdvanceTipKind,
    pos: Readonly<Point>,
  ) {
    this.hideFlashTip()
    const piece = readAdvanceEquip(info)
    if (!piece) return
    const tip = new AdvanceEquipTip()
    tip.setInfo(piece.template, piece.star, piece.quality, type)
    this.flashAt(tip, pos)
  }

  showFlashShenBingTip(
    template: FashionTemplateInfo | null | undefined,
    level: number,
    pos: Readonly<Point>,
  ) {
    this.hideFlashTip()
    if (!template) return
    const tip = new ShenBingFlashTip()
    tip.setInfo(template, level)
    this.flashAt(tip, pos)
  }

  /** With the gems of who wears the piece, where they are known. */
  showItemFlashTip(itemInfo: ItemInfo, pos: Readonly<Point>, stoneInfo?: TipStoneInfoList | null) {
    this.hideFlashTip()
    if (CategoryType.isWaiXingEquip(itemInfo.template?.categoryId ?? 0)) {
      this.showFlashAdvanceEquipTip(itemInfo, AdvanceTipKind.itemFlash, pos)
      return
    }
    const tip = new FlashTip()
    tip.setItemInfo(itemInfo, stoneInfo)
    this.flashAt(tip, pos)
  }

  showItemTempFlashTip(template: ItemTemplateInfo, pos: Readonly<Point>) {
    this.hideFlashTip()
    const tip = new FlashTip()
    tip.setItemTemplateInfo(template)
    this.flashAt(tip, pos)
  }

  /** Pills: how many were used, and how many the current stage allows. */
  showDanTempFlashTip(
    template: ItemTemplateInfo,
    type: number,
    count: number,
    maxCount: number,
    pos: Readonly<Point>,
    lookType?: number,
  ) {
    this.hideFlashTip()
    const tip = new DanFlashTip()
    tip.setItemTemplateInfo(template, type, count, maxCount, lookType)
    tip.setPos(pos)
    this.addFlashTip(tip)
  }

  showSkillFlashTip(skillInfo: SkillItem, pos: Readonly<Point>, godType?: number) {
    this.hideFlashTip()
    const tip = new FlashTip()
    tip.setSkillInfo(skillInfo, godType)
    this.flashAt(tip, pos)
  }

  showSkillTempFlashTip(template: SkillTemplateInfo, pos: Readonly<Point>, godType?: number, level?: number) {
    this.hideFlashTip()
    const tip = new FlashTip()
    tip.setSkillTemplateInfo(template, godType, level)
    this.flashAt(tip, pos)
  }

  /** Beside the finger, on the side with more room, and inside the window. Taller tips grow downwards. */
  getFlashPos({ x, y }: Readonly<Point>, height: number): Point {
    const { winWidth, winHeight } = gameData
    const growth = height - FLASH_TIP_HEIGHT
    const besideY = y > winHeight / 2 ? y - GAP + growth : y + GAP - FLASH_TIP_HEIGHT
    return {
      x: x > winWidth / 2 ? x - GAP - FLASH_TIP_WIDTH : x + GAP,
      y: besideY > winHeight - height ? winHeight - height : Math.max(besideY, growth),
    }
  }

  hideFlashTip() {
    const { flashTip } = this
    this.flashTip = null
    flashTip?.dispose()
  }

  /** Another map: what was told belongs to the old one. */
  private closeAll() {
    this.hide()
    this.hideFlashTip()
  }

  private show(tip: QVPanel, toCenter?: boolean) {
    this.tip = tip
    facade.layerManager.showPanel(tip, toCenter)
  }

  private flashAt(tip: FlashTipPanel, pos: Readonly<Point>) {
    const place = this.getFlashPos(pos, tip.getTipHeight())
    tip.setPosition(place.x, place.y)
    this.addFlashTip(tip)
  }

  private addFlashTip(tip: QVPanel) {
    this.flashTip = tip
    facade.layerManager.topLayer.addChild(tip, FLASH_ORDER)
  }
}

/** A piece in the bag keeps its stars and its grade in other fields. */
function readAdvanceEquip(info: ItemInfo | AdvanceEquipInfo | null | undefined) {
  const template = info?.template
  if (!template) return null
  if (info instanceof ItemInfo) {
    return { template, star: info.quality, quality: info.qhLevel, itemInfo: info }
  }
  return { template, star: info.star, quality: info.quality, itemInfo: null }
}
