import { gameData } from '../../core/roots'
import { i32, str, u8, u16, wireRecord } from '../../net/wire'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

/** A daily activity: something that earns activity points. */
export class DailyActivityTemplateInfo extends wireRecord({
  templateId: u8,
  type: u8, // unused
  name: str,
  /** How often a day the activity can be done. The server sends how many times are left. */
  count: i32,
  level: u16,
  /** The activity points that the activity earns each time. */
  activity: u8,
  /** Triggers that lead the player to the activity. */
  triggers: triggerList,
}) {}

/** The daily activities, in the order in which the activity page lists them. */
export class DailyActivityTemplateList extends TemplateList {
  _typeList: DailyActivityTemplateInfo[] = []
  private readonly _list = new Map<number, DailyActivityTemplateInfo>()

  override parseItem() {
    const info = new DailyActivityTemplateInfo().readFrom(this._data)
    this._typeList.push(info)
    this._list.set(info.templateId, info)
  }

  /** Moves the activities that are done for today to the end. */
  sortFunc() {
    const isDone = (info: DailyActivityTemplateInfo) =>
      gameData.activityInfo.infoList.get(info.templateId) === 0
    this._typeList.sort((a, b) => Number(isDone(a)) - Number(isDone(b)))
  }

  getInfo(id: number) {
    return this._list.get(id)
  }
}
