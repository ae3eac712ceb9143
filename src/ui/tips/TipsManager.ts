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
import { TopLayerOrder } from '../layers/TopLayerOrder'
import type { QVPanel } from '../widgets/QVPanel'
import { AdvanceEquipTip } from './AdvanceEquipTip'
import { AdvanceTipKind } from './AdvanceTipKind'
import { DanFlashTip } from './DanFlashTip'
import { FaceTip } from './FaceTip'
import { FLASH_TIP_HEIGHT, FLASH_TIP_WIDTH, FlashTip } from './FlashTip'
import { ItemTip } from './ItemTip'
import type { MenuTarget } from './playerActions'
import { QuickTip } from './QuickTip'
import { ShenBingFlashTip } from './ShenBingFlashTip'
import { StringTip } from './StringTip'

type FlashTipPanel = QVPanel & { getTipHeight(): number }

/** The distance between the finger and the tooltip beside it, in points. */
const FINGER_DISTANCE = 45

/**
 * Opens and closes all tips. Two can be open at a time, independent of each other: a modal tip, which stays until the
 * player closes it, and a flash tip, a tooltip that is open while a finger presses a cell.
 */
export class TipsManager {
  readonly quickTip = new QuickTip()
  private flashTip: QVPanel | null = null
  private modalTip: QVPanel | null = null

  constructor() {
    facade.dispatcher.addEventListener(EventNames.common_closeOtherPanel, this.closeAll, this)
  }

  // ---- modal tips; a call with nothing to show does not close the open one

  showBagItemTip(itemInfo?: ItemInfo | null) {
    if (!itemInfo) return
    if (CategoryType.isWaiXingEquip(itemInfo.template?.categoryId ?? 0)) {
      this.showAdvanceEquipTip(itemInfo, AdvanceTipKind.modal)
      return
    }
    this.hide()
    const tip = new ItemTip()
    tip.setInfo(itemInfo)
    this.showModalTip(tip)
  }

  showStringTip(content?: string | null, width?: number) {
    if (!content) return
    this.hide()
    const tip = new StringTip(width)
    tip.setString(content)
    this.showModalTip(tip, { isCentered: true })
  }

  showPlayerMenuTip(type: number, info: MenuTarget | null | undefined, pos?: Readonly<Point> | null) {
    if (!info) return
    this.hide()
    const tip = facade.panels.make('PlayerMenuTip', type, info)
    if (!tip) return
    tip.setPos(pos)
    this.showModalTip(tip)
  }

  showAdvanceEquipTip(info: ItemInfo | AdvanceEquipInfo | null | undefined, type?: AdvanceTipKind) {
    const piece = getPieceValues(info)
    if (!piece) return
    this.hide()
    const tip = new AdvanceEquipTip()
    tip.setInfo(piece.template, piece.star, piece.quality, type, piece.itemInfo)
    this.showModalTip(tip, { isCentered: true })
  }

  showFaceTip(pos: Readonly<Point>, callback?: ((sign: string) => unknown) | null, executor?: unknown) {
    this.hide()
    const tip = new FaceTip(callback, executor)
    tip.setPosition(pos.x, pos.y)
    this.showModalTip(tip)
  }

  hide() {
    const { modalTip } = this
    this.modalTip = null
    modalTip?.dispose()
  }

  // ---- flash tips; every call closes the open one first

  showFlashAdvanceEquipTip(
    info: ItemInfo | AdvanceEquipInfo | null | undefined,
    type: AdvanceTipKind,
    pos: Readonly<Point>,
  ) {
    this.hideFlashTip()
    const piece = getPieceValues(info)
    if (!piece) return
    const tip = new AdvanceEquipTip()
    tip.setInfo(piece.template, piece.star, piece.quality, type)
    this.showBesideFinger(tip, pos)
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
    this.showBesideFinger(tip, pos)
  }

  /** For a worn piece of equipment, `stoneInfo` adds the list of its gems. */
  showItemFlashTip(itemInfo: ItemInfo, pos: Readonly<Point>, stoneInfo?: TipStoneInfoList | null) {
    this.hideFlashTip()
    if (CategoryType.isWaiXingEquip(itemInfo.template?.categoryId ?? 0)) {
      this.showFlashAdvanceEquipTip(itemInfo, AdvanceTipKind.itemFlash, pos)
      return
    }
    const tip = new FlashTip()
    tip.setItemInfo(itemInfo, stoneInfo)
    this.showBesideFinger(tip, pos)
  }

  showItemTempFlashTip(template: ItemTemplateInfo, pos: Readonly<Point>) {
    this.hideFlashTip()
    const tip = new FlashTip()
    tip.setItemTemplateInfo(template)
    this.showBesideFinger(tip, pos)
  }

  /**
   * The tooltip of pills. `count` is the number of used ones, `maxCount` the limit at the companion's current stage.
   */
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
    this.showBesideFinger(tip, pos)
  }

  showSkillTempFlashTip(template: SkillTemplateInfo, pos: Readonly<Point>, godType?: number, level?: number) {
    this.hideFlashTip()
    const tip = new FlashTip()
    tip.setSkillTemplateInfo(template, godType, level)
    this.showBesideFinger(tip, pos)
  }

  /**
   * The position of a flash tip: beside the finger, on the side with more room, and inside the window. A tip that is
   * higher than usual extends below its origin.
   */
  getFlashPos({ x, y }: Readonly<Point>, height: number): Point {
    const { winWidth, winHeight } = gameData
    const leftOfFinger = x - FINGER_DISTANCE - FLASH_TIP_WIDTH
    const rightOfFinger = x + FINGER_DISTANCE
    const growth = height - FLASH_TIP_HEIGHT
    const besideUpperFinger = y - FINGER_DISTANCE + growth
    const besideLowerFinger = y + FINGER_DISTANCE - FLASH_TIP_HEIGHT
    const besideFinger = y > winHeight / 2 ? besideUpperFinger : besideLowerFinger
    const lowestY = growth
    const highestY = winHeight - height
    return {
      x: x > winWidth / 2 ? leftOfFinger : rightOfFinger,
      y: besideFinger > highestY ? highestY : Math.max(besideFinger, lowestY),
    }
  }

  hideFlashTip() {
    const { flashTip } = this
    this.flashTip = null
    flashTip?.dispose()
  }

  /** Called when the map changes. */
  private closeAll() {
    this.hide()
    this.hideFlashTip()
  }

  private showModalTip(tip: QVPanel, { isCentered = false } = {}) {
    this.modalTip = tip
    facade.layerManager.showPanel(tip, isCentered)
  }

  private showBesideFinger(tip: FlashTipPanel, pos: Readonly<Point>) {
    const place = this.getFlashPos(pos, tip.getTipHeight())
    tip.setPosition(place.x, place.y)
    this.addFlashTip(tip)
  }

  private addFlashTip(tip: QVPanel) {
    this.flashTip = tip
    facade.layerManager.topLayer.addChild(tip, TopLayerOrder.tip)
  }
}

/** For appearance equipment in the bag, `quality` contains the star and `qhLevel` the quality. */
function getPieceValues(info: ItemInfo | AdvanceEquipInfo | null | undefined) {
  const template = info?.template
  if (!template) return null
  if (info instanceof ItemInfo) {
    return { template, star: info.quality, quality: info.qhLevel, itemInfo: info }
  }
  return { template, star: info.star, quality: info.quality, itemInfo: null }
}
