import { gameData } from '../../core/roots'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i32, str, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** The types of products. All types from `gift` on are gift packs. */
export const PayType = { diamonds: 1, monthCard: 2, gift: 10 }

/** The player's total of payments is counted in points. A yuan is worth this many. */
export const SCORE_PER_YUAN = 10
/** The diamonds that a player gets back for each yuan paid on a server's first day. */
export const DIAMONDS_BACK_PER_YUAN = 15

/** Products with this agent id are offered in all sales channels that have no products of their own. */
const ANY_SALES_CHANNEL = 0

/** A product that is bought with real money. */
export class PayTemplateInfo extends wireRecord({
  id: i32,
  /** 3 if the product's tile shows the bonus for the first purchase. */
  plat: i8,
  payType: i8,
  /** The name of the product, for the payment service. */
  unit: str,
  /** The diamonds that the player gets. */
  count: i32,
  /** Extra diamonds for the first purchase, and for each later one. */
  first_yuanbao: i32,
  gift_yuanbao: i32,
  /** In yuan. */
  price: i32,
  /** Gift packs with the same number share a tile in the gift panel; those with 0 have no tile. */
  sort: i8,
  pic: str,
  /** The product's id in the application's store. */
  produceId: str,
  descript: str,
}) {
  // For gift packs only
  award: number[][] = []
  /** The items that the tile of the gift pack shows. */
  showAwardList: number[][] = []
  /** How often a player can buy the gift pack. */
  limitCount = 0
  /** The price that is crossed out beside the new one. */
  oldPrice = 0
  /** The days of the server on which the pack is offered; day 1 is its first. `endDay` is not included. */
  beginDay = 0
  endDay = 0
  /** 1 is Monday, 7 is Sunday, 0 stands for every day. */
  weekDay = 0

  /** The sales channel in which the product is offered. Not used for gift packs. */
  agentId = ANY_SALES_CHANNEL

  get isGift() {
    return this.payType >= PayType.gift
  }

  get isDiamonds() {
    return this.payType === PayType.diamonds
  }

  /** Whether a gift pack is offered today. */
  get isOnSale() {
    const { serverTime } = gameData
    const now = serverTime.getSystemTimeSec()
    const isInTime =
      now >= serverTime.getTimesByDay(this.beginDay) && now < serverTime.getTimesByDay(this.endDay)
    return isInTime && (this.weekDay === 0 || this.weekDay === serverTime.getWeekDay())
  }

  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    if (!this.isGift) {
      this.agentId = bytes.readShort()
      return this
    }
    this.award = itemList.read(bytes)
    this.showAwardList = itemList.read(bytes)
    this.limitCount = bytes.readInt()
    this.oldPrice = bytes.readInt()
    this.beginDay = bytes.readShort()
    this.endDay = bytes.readShort()
    this.weekDay = bytes.readShort()
    return this
  }

  override writeTo(bytes: ByteArray) {
    super.writeTo(bytes)
    if (!this.isGift) {
      bytes.writeShort(this.agentId)
      return
    }
    itemList.write(bytes, this.award)
    itemList.write(bytes, this.showAwardList)
    bytes.writeInt(this.limitCount)
    bytes.writeInt(this.oldPrice)
    bytes.writeShort(this.beginDay)
    bytes.writeShort(this.endDay)
    bytes.writeShort(this.weekDay)
  }
}

/** The products of the pay panels. Players see those of their account's sales channel. */
export class PayTemplateList extends TemplateList {
  readonly list = new Map<number, PayTemplateInfo>()

  override parseItem() {
    const info = new PayTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }

  getInfoById(id: number) {
    return this.list.get(id)
  }

  getTemplateInfoList() {
    return [...this.list.values()].sort((a, b) => a.id - b.id)
  }

  getTemplateInfoListByPayType(type: number) {
    return this.getTemplateInfoList().filter(({ payType }) => payType === type)
  }

  /** The diamond packs. */
  getRechargeList() {
    return this.findOffers(PayType.diamonds)
  }

  getMonthCardInfo(): PayTemplateInfo | undefined {
    return this.findOffers(PayType.monthCard)[0]
  }

  /** The product id for the payment. Gift packs have none, so they are paid as the diamond pack of the same price. */
  getProduceIdForTemplateInfo(info: PayTemplateInfo) {
    if (!info.isGift) return info.produceId
    return this.getRechargeList().find(({ price }) => price === info.price)?.produceId
  }

  private findOffers(type: number) {
    const products = this.getTemplateInfoListByPayType(type)
    const own = products.filter(({ agentId }) => agentId === gameData.accountInfo.agentId)
    return own.length > 0 ? own : products.filter(({ agentId }) => agentId === ANY_SALES_CHANNEL)
  }
}
