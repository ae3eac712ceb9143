import { i32, u32, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A reward box of the club's god tree. It can be claimed when the growth of the tree reaches `value`. */
export class ClubTreeAwardTemplateInfo extends wireRecord({
  id: i32,
  value: u32,
  items: itemList,
}) {}

/** The four boxes of the god tree. With the `value` of the last one the tree is fully grown. */
export class ClubTreeAwardTemplateList extends TemplateList {
  readonly list = new Map<number, ClubTreeAwardTemplateInfo>()

  override parseItem() {
    const info = new ClubTreeAwardTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }
}
