import { i32, num64, wireRecord } from '../../net/wire'
import { TemplateList } from './TemplateList'

/** A player level: the experience of this level, and the total experience at which it is reached. */
export class ExpTemplateInfo extends wireRecord({
  level: i32,
  exp: num64,
  totalExp: num64,
}) {}

/** The player levels. */
export class ExpTemplateList extends TemplateList {
  private readonly list = new Map<number, ExpTemplateInfo>()
  maxLevel = 0

  override parseItem() {
    const info = new ExpTemplateInfo().readFrom(this._data)
    this.list.set(info.level, info)
    this.maxLevel = Math.max(this.maxLevel, info.level)
  }

  getInfo(level: number) {
    return this.list.get(level)
  }
}
