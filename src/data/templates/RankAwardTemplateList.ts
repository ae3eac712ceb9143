import { i32, u8, wireRecord } from '../../net/wire'
import { itemList, numberList } from '../compactTexts'
import { fileUnder } from '../fileUnder'
import { TemplateList } from './TemplateList'

/** What a range of places in a ranking or an event gets. */
export class RankAwardTemplateInfo extends wireRecord({
  id: i32,
  /** The ranking or event. */
  type: u8,
  /** The immortal rank whose players get it. */
  stage: i32,
  /** First and last place; the awards for activity points keep their threshold in the first. */
  minLevel: i32,
  maxLevel: i32,
  tittleId: i32,
  awardList: itemList,
  /** A threshold, such as the damage done, and what it gives on top. */
  exCondition: numberList,
  exAwardList: itemList,
}) {}

/** The awards of all rankings and events. */
export class RankAwardTemplateList extends TemplateList {
  readonly list = new Map<number, RankAwardTemplateInfo>()
  readonly typeList = new Map<number, RankAwardTemplateInfo[]>()

  override parseItem() {
    const info = new RankAwardTemplateInfo().readFrom(this._data)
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
