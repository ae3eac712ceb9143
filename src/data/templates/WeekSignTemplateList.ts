import { i8, i32, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** The reward for signing in on a weekday. */
export class WeekSignTemplateInfo extends wireRecord({
  id: i32,
  /** 1 is Monday, 7 Sunday. */
  day: i8,
  awardList: itemList,
  /** The immortal rank that gets this reward. */
  xianWei: i8,
  /** What it costs to sign in for this day on a later day, in diamonds. */
  fee: i32,
}) {}

/** The rewards for signing in each day of a week, by immortal rank. */
export class WeekSignTemplateList extends TemplateList {
  readonly list = new Map<number, WeekSignTemplateInfo>()
  readonly typeList = new Map<number, WeekSignTemplateInfo[]>()

  override parseItem() {
    const info = new WeekSignTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
    addToList(this.typeList, info.xianWei, info)
  }

  getInfo(id: number) {
    return this.list.get(id)
  }

  getTypeList(xianWei: number) {
    return this.typeList.get(xianWei)
  }
}
