import { i8, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** An exchange in the demon hunt: materials for products. */
export class LieMoTemplateInfo extends wireRecord({
  id: i8,
  materialList: itemList,
  productList: itemList,
}) {}

export class LieMoTemplateList extends TemplateList {
  readonly list = new Map<number, LieMoTemplateInfo>()

  override parseItem() {
    const info = new LieMoTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }

  getTempInfoById(id: number) {
    return this.list.get(id)
  }
}
