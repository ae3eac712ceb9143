import { i32, u32, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A box under the club's god tree, and the count at which it opens. */
export class ClubTreeAwardTemplateInfo extends wireRecord({
  id: i32,
  value: u32,
  items: itemList,
}) {}

/** The four boxes of the god tree; the last one's count is the full tree. */
export class ClubTreeAwardTemplateList extends TemplateList {
  readonly list = new Map<number, ClubTreeAwardTemplateInfo>()

  override parseItem() {
    const info = new ClubTreeAwardTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }
}
