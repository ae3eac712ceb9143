import { num64, u8, wireRecord } from '../../net/wire'
import { itemList, propertyList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A VIP level. */
export class VipTemplateInfo extends wireRecord({
  level: u8,
  /** The privileges: id and value. */
  show: itemList,
  propAdd: propertyList,
  /** The total of payments at which the level is reached. */
  maxExp: num64,
  /** The gift that a player can claim once at this level. */
  awardList: itemList,
}) {
  /** The number of privileges that the level has. A value of 0 stands for none. */
  getShowCount() {
    return this.show.filter(([, value]) => value !== 0).length
  }
}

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
