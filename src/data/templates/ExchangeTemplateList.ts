import { gameData } from '../../core/roots'
import type { ByteArray } from '../../net/ByteArray'
import { i8, i16, i32, list, record, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** An exchange of materials for products. The entries of its lists are an item id, an unused number and a count. */
export class ExchangeTemplateInfo extends wireRecord({
  id: i32,
  materialIds: itemList,
  materialScore: i32, // unused
  productIds: itemList,
  specialIds: itemList, // unused
}) {
  /** The page to which the exchange belongs. */
  target?: ExchangeTemplateTypeInfo
}

/** A page of exchanges, with the time in which it is open. */
export class ExchangeTemplateTypeInfo extends wireRecord({
  showType: i8,
  materialType: i8, // unused
  // In seconds
  startTime: i32,
  endTime: i32,
  limitType: i8, // unused
  /** 0 if the page opens at `startTime` and closes at `endTime`. Other pages never open. */
  limitDateType: i8,
  limitCount: i32, // unused
  dayCount: i32, // unused
  exchangeInfoList: list(i16, record(ExchangeTemplateInfo)),
}) {
  override readFrom(bytes: ByteArray) {
    super.readFrom(bytes)
    for (const info of this.exchangeInfoList) info.target = this
    return this
  }

  get isOpen() {
    const now = gameData.serverTime.getSystemTimeSec()
    return this.limitDateType === 0 && this.startTime <= now && now < this.endTime
  }
}

/** The exchange pages of holiday events. */
export class ExchangeTemplateList extends TemplateList {
  private readonly pages = new Map<number, ExchangeTemplateTypeInfo>()
  private readonly exchangesById = new Map<number, ExchangeTemplateInfo>()

  override parseItem() {
    const page = new ExchangeTemplateTypeInfo().readFrom(this._data)
    this.pages.set(page.showType, page)
    for (const info of page.exchangeInfoList) this.exchangesById.set(info.id, info)
  }

  /** Returns a page only while it is open. */
  getInfoByShowType(type: number) {
    const page = this.pages.get(type)
    return page?.isOpen ? page : undefined
  }

  getInfoById(id: number) {
    return this.exchangesById.get(id)
  }
}
