import { i8, i16, i32, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A round of the lucky treasure, a lottery. */
export class LuckyTreasureTemplateInfo extends wireRecord({
  id: i8,
  showItemList: itemList,
  /** The item that pays for the draws, and how many of them one draw and ten draws cost. */
  needItemId: i32,
  oneFee: i16,
  tenFee: i16,
  /** Extra rewards for many draws: item, count, number of draws. */
  itemList,
}) {}

export class LuckyTreasureTemplateList extends TemplateList {
  readonly list: LuckyTreasureTemplateInfo[] = []

  override parseItem() {
    this.list.push(new LuckyTreasureTemplateInfo().readFrom(this._data))
  }

  getInfoById(id: number) {
    return this.list.find(info => info.id === id)
  }
}
