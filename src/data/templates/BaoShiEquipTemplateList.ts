import { u16, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** The gem slots of an equipment place. */
export class BaoShiEquipTemplateInfo extends wireRecord({
  categoryId: u16,
  /** The gem type of each slot, and the player's level that opens it. */
  baoshiList: itemList,
}) {}

export class BaoShiEquipTemplateList extends TemplateList {
  private readonly list = new Map<number, BaoShiEquipTemplateInfo>()

  override parseItem() {
    this.add(new BaoShiEquipTemplateInfo().readFrom(this._data))
  }

  add(info: BaoShiEquipTemplateInfo) {
    this.list.set(info.categoryId, info)
  }

  getTemplateInfoByType(categoryId: number) {
    return this.list.get(categoryId)
  }
}
