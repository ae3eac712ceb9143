import { i16, i32, str, wireRecord } from '../../net/wire'
import { TemplateList } from './TemplateList'

/** An immortal rank, with the level and combat power that it requires. */
export class XianWeiTemplateInfo extends wireRecord({
  id: i16,
  name: str, // unused: `NameType` has the names
  level: i16,
  fightValue: i32,
  titleId: i32,
}) {}

/** The immortal ranks. */
export class XianWeiTemplateList extends TemplateList {
  readonly list = new Map<number, XianWeiTemplateInfo>()
  totalXianWeiNum = 0

  override parseItem() {
    const info = new XianWeiTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
    this.totalXianWeiNum++
  }
}
