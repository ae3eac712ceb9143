import { i32, num64, str, u16, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { numberList, propertyList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A level of a gem. */
export class BaoShiTemplateInfo extends wireRecord({
  id: i32,
  type: i32,
  level: u16,
  /** The total experience at which the gem reaches this level. */
  needExp: num64,
  atrrList: propertyList,
  /** The items that raise the gem to this level. */
  itemList: numberList,
  icon: str,
}) {}

/** The levels of all gems. */
export class BaoShiTemplateList extends TemplateList {
  readonly list = new Map<number, BaoShiTemplateInfo>()
  /** By gem type, the lowest level first. */
  private readonly typeList = new Map<number, BaoShiTemplateInfo[]>()

  override parseItem() {
    this.add(new BaoShiTemplateInfo().readFrom(this._data))
  }

  add(info: BaoShiTemplateInfo) {
    this.list.set(info.id, info)
    addToList(this.typeList, info.type, info)
  }

  override finishParse() {
    super.finishParse()
    for (const infos of this.typeList.values()) infos.sort((a, b) => a.level - b.level)
  }

  /** The highest level that a gem with this experience has reached. */
  getTemplateByTypeAndExp(type: number, exp: number) {
    return this.typeList.get(type)?.findLast(info => info.needExp <= exp)
  }

  /** The level after the one that a gem with this experience has reached. */
  getNextTemplateByTypeAndExp(type: number, exp: number) {
    const infos = this.typeList.get(type)
    return infos?.[infos.findLastIndex(info => info.needExp <= exp) + 1]
  }

  getTemplateByTypeAndLv(type: number, level: number) {
    return this.typeList.get(type)?.find(info => info.level === level)
  }
}
