import { i16, i32, str, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { fileUnder } from '../fileUnder'
import { TemplateList } from './TemplateList'

/** Something to be earned: star boxes, daily awards, gifts, bounties. */
export class AwardTemplateInfo extends wireRecord({
  id: i32,
  type: i16,
  /** A rank, a number of stars or an item list, as the type has it. */
  condition: str,
  awardList: itemList,
}) {}

export class AwardTemplateList extends TemplateList {
  private readonly list = new Map<number, AwardTemplateInfo>()
  readonly typeList = new Map<number, AwardTemplateInfo[]>()

  override parseItem() {
    const info = new AwardTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
    fileUnder(this.typeList, info.type, info)
  }

  getInfo(id: number) {
    return this.list.get(id)
  }

  getTypeList(type: number) {
    return this.typeList.get(type)
  }
}
