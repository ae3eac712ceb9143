import { i8, i16, i32, wireRecord } from '../../net/wire'
import { TemplateList } from './TemplateList'

/** How often a club member may dig for treasure and help others. */
export class FamilyTreasuresBaseTemplateInfo extends wireRecord({
  id: i16,
  /** The number of treasures that a member may dig up in a day. */
  wabao_times: i8,
  wabao_cd: i32, // seconds until he can dig for free again; only read by the server
  /** How often a day a member may help others. */
  help_times: i16,
  fresh_cd: i32, // seconds until he is offered other treasures; only read by the server
}) {}

/** The settings of the club treasures. The game uses the row with id 1. */
export class FamilyTreasuresBaseTemplateList extends TemplateList {
  readonly list = new Map<number, FamilyTreasuresBaseTemplateInfo>()

  override parseItem() {
    const info = new FamilyTreasuresBaseTemplateInfo().readFrom(this._data)
    this.list.set(info.id, info)
  }
}
