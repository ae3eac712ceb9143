import { num64, u8, wireRecord } from '../../net/wire'
import { itemList, propertyList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A VIP level. */
export class VipTemplateInfo extends wireRecord({
  level: u8,
  /** Number of a privilege and its value. */
  show: itemList,
  propAdd: propertyList,
  /** What must have been paid in all to reach the level. */
  maxExp: num64,
  awardList: itemList,
}) {
  /** How many privileges are worth a line. */
  getShowCount() {
    return this.show.filter(([, value]) => value !== 0).length
  }
}

/** The VIP levels. */
export class VipTemplateList extends TemplateList {
  readonly list = new Map<number, VipTemplateInfo>()
  maxLevel = 0

  override parseItem() {
    const info = new VipTemplateInfo().readFrom(this._data)
    this.list.set(info.level, info)
    this.maxLevel = Math.max(this.maxLevel, info.level)
  }

  getVipTemplateByLevel(level: number) {
    return this.list.get(level)
  }
}
