import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { ItemInfo } from '../../features/player/ItemInfo'
import type { ItemGrid } from '../common/ItemGrid'
import { FlashTip } from './FlashTip'
import { Caption, GoodsTipBase } from './GoodsTipBase'

const { bagType_bagEquip, bagType_equip } = CommonStaticType

/** The height of the room for the description. For a higher description the tip grows. */
const MAX_TEXT_HEIGHT = 160
/** The position of the tip of the worn piece, to the left of this one. */
const COMPARE_X = -360

/** The tip of an item in the bag, with buttons to use it. For equipment, the worn piece is shown beside it. */
export class ItemTip extends GoodsTipBase {
  private readonly grid: ItemGrid = this.addItemGrid()
  private itemInfo: ItemInfo | null = null

  constructor() {
    super()
    this.follow(facade.dispatcher, EventNames.guide_clickXiLianBtn, this.guideHandler)
    this.x = (gameData.winWidth - this.width) / 2
    this.y = (gameData.winHeight - this.height) / 2
  }

  setInfo(itemInfo: ItemInfo) {
    const { template, bagType } = itemInfo
    this.itemInfo = itemInfo
    this.grid.setItemInfo(itemInfo)
    if (!template) return
    this.showItemHead(template)
    if (bagType === bagType_bagEquip) {
      this.showEquipment(itemInfo)
      return
    }
    if (bagType === bagType_equip) {
      this.setCaptions(Caption.strengthen, Caption.takeOff)
      return
    }
    this.setCaptions(Caption.use, template.sellPrice > 0 ? Caption.sell : Caption.discard)
    const growth = this.addText(template.description, ColorType.system) - MAX_TEXT_HEIGHT
    if (growth > 0) this.growAroundCenter(growth)
  }

  protected pressFirstButton() {
    if (!this.itemInfo) return
    if (this.itemInfo.bagType === bagType_bagEquip) this.xiLianHandler()
    else if (this.itemInfo.bagType !== bagType_equip) facade.itemTester.useItem(this.itemInfo)
  }

  protected pressSecondButton() {
    if (!this.itemInfo) return
    if (this.itemInfo.bagType === bagType_bagEquip) this.openFurnace()
    else if (this.itemInfo.bagType !== bagType_equip) facade.itemTester.sellItem(this.itemInfo)
  }

  private showEquipment(itemInfo: ItemInfo) {
    this.grid.setIsShowQHLevel(true)
    this.addEquipLines(itemInfo)
    const worn = this.findWorn()
    if (!worn || worn.getQuality() < itemInfo.getQuality()) {
      this.setCaptions(Caption.equip, Caption.smelt)
      this.disable(this.secondButton)
    } else {
      this.setCaptions(Caption.reRoll, Caption.smelt)
      if (worn.getQuality() > itemInfo.getQuality()) this.disable(this.firstButton)
    }
    if (worn) this.showWornBeside(worn)
  }

  private showWornBeside(worn: ItemInfo) {
    const tip = this.addOwn(new FlashTip())
    tip.setItemInfo(worn)
    tip.setPosition(COMPARE_X, this.height - tip.getTipHeight())
    this.x = (gameData.winWidth - this.width - COMPARE_X) / 2
  }

  /**
   * Puts the piece on if the slot is empty. A worn piece of lower quality is fused with this one. Otherwise the panel
   * opens in which the worn piece is re-rolled (洗炼).
   */
  private xiLianHandler() {
    const { itemInfo } = this
    if (!itemInfo) return
    const worn = this.findWorn()
    if (!worn) {
      facade.selfDataMessageSender.sendMoveEquip(itemInfo.bagType, itemInfo.id)
    } else if (worn.getQuality() < itemInfo.getQuality()) {
      facade.selfDataMessageSender.sendEquipFusion(itemInfo.id)
    } else {
      facade.dispatcher.tell(EventNames.weapon_showXiLianPanel, itemInfo)
    }
  }

  private findWorn() {
    const categoryId = this.itemInfo?.template?.categoryId ?? 0
    return gameData.itemInfoList.getBodyEquipByType(categoryId)
  }

  /** Called by the tutorial. Does the same as a press on the first button of a piece of equipment in the bag. */
  private guideHandler() {
    if (this.itemInfo?.bagType !== bagType_bagEquip) return
    this.xiLianHandler()
    facade.tipsManager.hide()
  }

  private growAroundCenter(growth: number) {
    this.y += growth / 2
    this.growDown(growth)
  }
}
