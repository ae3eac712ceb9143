import { gameData } from '../../core/roots'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i32, str, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** The kinds of products; from `gift` on each is a kind of gift pack. */
export const PayType = { diamonds: 1, monthCard: 2, gift: 10 }

/** What a yuan counts among all that was ever paid, and how many diamonds one of a server's first day brings back. */
export const SCORE_PER_YUAN = 10
export const DIAMONDS_BACK = 15

/** Offered through every sales channel that has no product of its own. */
const ANY_AGENT = 0

/** Something that is bought with real money. */
export class PayTemplateInfo extends wireRecord({
  id: i32,
  /** 3 marks the bonus of the first purchase on the tile. */
  plat: i8,
  payType: i8,
  unit: str,
  count: i32,
  first_yuanbao: i32,
  gift_yuanbao: i32,
  price: i32,
  /** The page of the gift panel on which a gift pack stands; 0 is none. */
  sort: i8,
  pic: str,
  produceId: str,
  descript: str,
}) {
  // Of a gift pack only
  award: number[][] = []
  showAwardList: number[][] = []
  limitCount = 0
  oldPrice = 0
  /** Open days of the server; the last one is no longer part of the offer. */
  beginDay = 0
  endDay = 0
  /** 1 Monday to 7 Sunday, 0 every day. */
  weekDay = 0

  /** The sales channel of everything else. */
  agentId = ANY_AGENT

  get isGift() {
    return this.payType >= PayType.gift
  }

  get isDiamonds() {
    return this.payType === PayType.diamonds
  }

  /** A gift pack has its days on each server. */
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

/** The products of the pay panels, as the account's sales channel offers them. */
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
    return this.getOffers(PayType.diamonds)
  }

  getMonthCardInfo(): PayTemplateInfo | undefined {
    return this.getOffers(PayType.monthCard)[0]
  }

  /** The store knows no gift packs: one is paid as the diamond pack of the same price. */
  getProduceIdForTemplateInfo(info: PayTemplateInfo) {
    if (!info.isGift) return info.produceId
    return this.getRechargeList().find(({ price }) => price === info.price)?.produceId
  }

  private getOffers(type: number) {
    const products = this.getTemplateInfoListByPayType(type)
    const own = products.filter(({ agentId }) => agentId === gameData.accountInfo.agentId)
    return own.length > 0 ? own : products.filter(({ agentId }) => agentId === ANY_AGENT)
  }
}
