import { i8, i16, i32, num64, wireRecord } from '../../net/wire'
import { TemplateList } from './TemplateList'

/** The guard of the ranks from `min` to `max` in the duel ranking. He holds the ranks that no player has taken. */
export class DouShenTemplateInfo extends wireRecord({
  min: i16,
  max: i16, // unused
  type: i8, // unused
  /** Combat power. */
  fight: i32,
  hp: num64,
  level: i16,
}) {}

/** The guards in the duel ranking, those of the best ranks first. */
export class DouShenTemplateList extends TemplateList {
  private readonly list: DouShenTemplateInfo[] = []

  override parseItem() {
    this.list.push(new DouShenTemplateInfo().readFrom(this._data))
  }

  override finishParse() {
    super.finishParse()
    this.list.sort((a, b) => a.min - b.min)
  }

  /** The guard of a rank in the duel ranking. All ranks below the last range have the last guard. */
  getInfoByRank(rank: number) {
    return this.list.findLast(({ min }) => min <= rank)
  }
}
