import { facade, gameData } from '../../core/roots'
import type { ByteArray } from '../../net/ByteArray'
import { bool, i8, i16, i32, type WireRecord, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import type { ItemTemplateInfo } from './ItemTemplateInfo'
import { TemplateList } from './TemplateList'

const EQUIP_SHOP_TYPE = 9

/** The start of every row, which determines the row's format. Rows of the equipment shop have no `isLimit`. */
class ShopRowHead implements WireRecord {
  shopType = 0
  isLimit = false

  readFrom(bytes: ByteArray) {
    this.shopType = bytes.readShort()
    if (this.shopType !== EQUIP_SHOP_TYPE) this.isLimit = bytes.readByte() !== 0
    return this
  }

  writeTo(bytes: ByteArray) {
    bytes.writeShort(this.shopType)
    if (this.shopType !== EQUIP_SHOP_TYPE) bytes.writeBoolean(this.isLimit)
  }
}

/** An item that a shop sells for the game's own currencies. */
export class ShopTemplateInfo extends wireRecord(
  {
    /** The id in purchase requests. */
    id: i32,
    /** The item that is sold. */
    templateId: i32,
    amount: i32,
    /** The kind of money. */
    payType: i8,
    /** The price that is crossed out beside the new one. */
    oldPrice: i32,
    price: i32,
    /** The mark on the item's tile. */
    tagType: i8,
    /** Whether the shop displays the item. */
    isShow: bool,
  },
  ShopRowHead,
) {
  itemTemplateInfo?: ItemTemplateInfo

  /** The table of items is already loaded, because its section comes first in the file. */
  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    this.itemTemplateInfo = gameData.allTemplates.itemTemplateList.getItem(this.templateId)
    return this
  }

  /** Whether the offer is valid now. */
  getCanShow() {
    return true
  }

  /** Whether the player's level is sufficient. If not, a tip can tell him. */
  getCanBuy(_isShowTip = false) {
    return true
  }
}

/** An offer for a limited time, or with a limited number of purchases for each player. */
export class ShopLimitTemplateInfo extends wireRecord(
  {
    limitBuyCount: i32,
    needLevel: i16,
    needClubLevel: i16, // only read by the server
    /**
     * The days of the server on which the item is offered; day 1 is the server's first, 0 stands for all. `endDay` is
     * not included.
     */
    beginDay: i16,
    endDay: i16,
    /** 1 is Monday, 7 is Sunday, 0 stands for every day. */
    weekDay: i16,
    /** In seconds. Both ends are included. */
    beginDate: i32,
    endDate: i32,
  },
  ShopTemplateInfo,
) {
  override isLimit = true

  override getCanShow() {
    const now = gameData.serverTime.getSystemTimeSec()
    if (now < this.beginDate || now > this.endDate) return false
    if (this.beginDay > 0) {
      const openDay = gameData.serverTime.getOpenDayByCurrentTime()
      if (openDay < this.beginDay || openDay >= this.endDay) return false
    }
    return this.weekDay <= 0 || this.weekDay === gameData.serverTime.getWeekDay()
  }

  override getCanBuy(isShowTip = false) {
    const isTooLow = this.needLevel > 0 && this.needLevel > (gameData.selfPlayerInfo?.level ?? 0)
    if (isTooLow && isShowTip) facade.tipsManager.quickTip.show(`达到${this.needLevel}级可购买`)
    return !isTooLow
  }
}

/** A piece of equipment that is already strengthened when it is sold. */
export class ShopEquipTemplateInfo extends wireRecord(
  {
    /** A single entry: template id, count, career, strengthening level, stage. */
    equip: itemList,
  },
  ShopTemplateInfo,
) {
  /** Sets the template id to that of the equipment. The shop still shows the row's own item (`itemTemplateInfo`). */
  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    this.templateId = this.equip[0]?.[0] ?? this.templateId
    return this
  }

  get count() {
    return this.equip[0]?.[1] ?? 0
  }

  get career() {
    return this.equip[0]?.[2] ?? 0
  }

  get strength() {
    return this.equip[0]?.[3] ?? 0
  }

  get stage() {
    return this.equip[0]?.[4] ?? 0
  }
}

/** A shop. `showList` contains the rows that it displays. */
export class ShopTemplateGroup {
  readonly list: ShopTemplateInfo[] = []
  readonly showList: ShopTemplateInfo[] = []

  constructor(readonly type: number) {}

  addItem(row: ShopTemplateInfo) {
    this.list.push(row)
    if (row.isShow) this.showList.push(row)
  }
}

export class ShopTemplateList extends TemplateList {
  readonly shopType_1 = 1 // for diamonds
  readonly shopType_2 = 2 // for honour
  readonly shopType_3 = 3 // for bound diamonds
  readonly shopType_9 = EQUIP_SHOP_TYPE // equipment
  readonly shopType_10 = 10 // lucky bags
  readonly shopType_101 = 101 // opened from copies
  readonly shopType_102 = 102 // opened from copies

  readonly shopItemList = new Map<number, ShopTemplateInfo>()
  readonly shops = new Map<number, ShopTemplateGroup>()

  override parseItem() {
    const row = this.createNextRow().readFrom(this._data)
    this.shopItemList.set(row.id, row)
    const shop = this.shops.get(row.shopType) ?? new ShopTemplateGroup(row.shopType)
    shop.addItem(row)
    this.shops.set(row.shopType, shop)
  }

  getShopItem(id: number) {
    return this.shopItemList.get(id)
  }

  /** The row with which an item is bought for diamonds, also if the shop does not display it. */
  getZuanshiShopItemByTempId(templateId: number) {
    return this.getShopAllTempListByType(this.shopType_1).find(row => row.templateId === templateId)
  }

  /** The rows that a shop displays now. */
  getShopTempListByType(type: number) {
    return this.shops.get(type)?.showList.filter(row => row.getCanShow()) ?? []
  }

  getShopAllTempListByType(type: number) {
    return this.shops.get(type)?.list ?? []
  }

  /** Creates an empty row in the format of the next one, without moving the read position. */
  private createNextRow() {
    const start = this._data.getPosition()
    const { shopType, isLimit } = new ShopRowHead().readFrom(this._data)
    this._data.setPosition(start)
    if (shopType === EQUIP_SHOP_TYPE) return new ShopEquipTemplateInfo()
    return isLimit ? new ShopLimitTemplateInfo() : new ShopTemplateInfo()
  }
}
