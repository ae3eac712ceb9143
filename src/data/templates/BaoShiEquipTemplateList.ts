import { u16, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** The gem slots of an equipment category. */
export class BaoShiEquipTemplateInfo extends wireRecord({
  categoryId: u16,
  /** For each slot its gem type and the player level that unlocks it. */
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
