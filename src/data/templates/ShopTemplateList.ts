import { facade, gameData } from '../../core/roots'
import type { ByteArray } from '../../net/ByteArray'
import { bool, i8, i16, i32, type WireRecord, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import type { ItemTemplateInfo } from './ItemTemplateInfo'
import { TemplateList } from './TemplateList'

const EQUIP_SHOP = 9

/** What stands before every row and decides its form; the equipment shop has only one. */
class ShopRowHead implements WireRecord {
  shopType = 0
  isLimit = false

  readFrom(bytes: ByteArray) {
    this.shopType = bytes.readShort()
    if (this.shopType !== EQUIP_SHOP) this.isLimit = bytes.readByte() !== 0
    return this
  }

  writeTo(bytes: ByteArray) {
    bytes.writeShort(this.shopType)
    if (this.shopType !== EQUIP_SHOP) bytes.writeBoolean(this.isLimit)
  }
}

/** Something that is sold for game money. */
export class ShopTemplateInfo extends wireRecord(
  {
    /** What a purchase names. */
    id: i32,
    templateId: i32,
    amount: i32,
    payType: i8,
    oldPrice: i32,
    price: i32,
    tagType: i8,
    isShow: bool,
  },
  ShopRowHead,
) {
  itemTemplateInfo?: ItemTemplateInfo

  /** The items stand before the shops in the file. */
  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    this.itemTemplateInfo = gameData.allTemplates.itemTemplateList.getItem(this.templateId)
    return this
  }

  getCanShow() {
    return true
  }

  getCanBuy(_isShowTip = false) {
    return true
  }
}

/** Offered for a time, or so many times to each player. */
export class ShopLimitTemplateInfo extends wireRecord(
  {
    limitBuyCount: i32,
    needLevel: i16,
    needClubLevel: i16,
    /** Open days of the server, 0 is always; on the last one it is gone. */
    beginDay: i16,
    endDay: i16,
    /** 1 Monday to 7 Sunday, 0 every day. */
    weekDay: i16,
    /** Server seconds, both ends included. */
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

/** A ready-made piece of equipment. */
export class ShopEquipTemplateInfo extends wireRecord(
  {
    /** One group: template id, count, career, strengthening level, stage. */
    equip: itemList,
  },
  ShopTemplateInfo,
) {
  /** The piece replaces the item of the row, whose look the shop goes on showing. */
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

/** What one shop sells. */
export class ShopTemplateGroup {
  readonly list: ShopTemplateInfo[] = []
  readonly showList: ShopTemplateInfo[] = []

  constructor(readonly type: number) {}

  addItem(row: ShopTemplateInfo) {
    this.list.push(row)
    if (row.isShow) this.showList.push(row)
  }
}

/** The shops. */
export class ShopTemplateList extends TemplateList {
  /** Diamonds, honour, bound diamonds. */
  readonly shopType_1 = 1
  readonly shopType_2 = 2
  readonly shopType_3 = 3
  readonly shopType_9 = EQUIP_SHOP
  /** Lucky bags. */
  readonly shopType_10 = 10
  /** The two shops that copies open. */
  readonly shopType_101 = 101
  readonly shopType_102 = 102

  readonly shopItemList = new Map<number, ShopTemplateInfo>()
  readonly shops = new Map<number, ShopTemplateGroup>()

  override parseItem() {
    const row = this.startRow().readFrom(this._data)
    this.shopItemList.set(row.id, row)
    const shop = this.shops.get(row.shopType) ?? new ShopTemplateGroup(row.shopType)
    shop.addItem(row)
    this.shops.set(row.shopType, shop)
  }

  getShopItem(id: number) {
    return this.shopItemList.get(id)
  }

  /** How an item is bought for diamonds, even when the shop doesn't list it. */
  getZuanshiShopItemByTempId(templateId: number) {
    return this.getShopAllTempListByType(this.shopType_1).find(row => row.templateId === templateId)
  }

  /** What can be seen in a shop now. */
  getShopTempListByType(type: number) {
    return this.shops.get(type)?.showList.filter(row => row.getCanShow()) ?? []
  }

  getShopAllTempListByType(type: number) {
    return this.shops.get(type)?.list ?? []
  }

  /** An empty row of the form that comes next. */
  private startRow() {
    const start = this._data.getPosition()
    const { shopType, isLimit } = new ShopRowHead().readFrom(this._data)
    this._data.setPosition(start)
    if (shopType === EQUIP_SHOP) return new ShopEquipTemplateInfo()
    return isLimit ? new ShopLimitTemplateInfo() : new ShopTemplateInfo()
  }
}
