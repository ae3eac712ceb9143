import { i8, i32, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { fileUnder } from '../fileUnder'
import { TemplateList } from './TemplateList'

/** The award for signing in on one day of the week. */
export class WeekSignTemplateInfo extends wireRecord({
  id: i32,
  /** 1 is Monday, 7 Sunday. */
  day: i8,
  awardList: itemList,
  xianWei: i8,
  /** Diamonds for signing in afterwards. */
  fee: i32,
}) {}

/** The sign-in awards of a week, by immortal rank. */
export class WeekSignTemplateList extends TemplateList {
  readonly list = new Map<number, WeekSignTemplateInfo>()
  readonly typeList = new Map<number, WeekSignTemplateInfo[]>()

  override parseItem() {
    const info = new WeekSignTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
    fileUnder(this.typeList, info.xianWei, info)
  }

  getInfo(id: number) {
    return this.list.get(id)
  }

  getTypeList(xianWei: number) {
    return this.typeList.get(xianWei)
  }
}
