import { i8, i16, i32, num64, wireRecord } from '../../net/wire'
import { TemplateList } from './TemplateList'

/** The guardian of a range of arena ranks (`min` to `max`). */
export class DouShenTemplateInfo extends wireRecord({
  min: i16,
  max: i16,
  type: i8,
  fight: i32,
  hp: num64,
  level: i16,
}) {}

/** The guardians of the arena, the best ranks first. */
export class DouShenTemplateList extends TemplateList {
  private readonly list: DouShenTemplateInfo[] = []

  override parseItem() {
    this.list.push(new DouShenTemplateInfo().readFrom(this._data))
  }

  override finishParse() {
    super.finishParse()
    this.list.sort((a, b) => a.min - b.min)
  }

  /** Ranks behind the last range also belong to its guardian. */
  getInfoByRank(rank: number) {
    return this.list.findLast(({ min }) => min <= rank)
  }
}
