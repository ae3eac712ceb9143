import { gameData } from '../../core/roots'
import { i32, str, u16, wireRecord } from '../../net/wire'
import { numberList } from '../compactTexts'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

/** Two activities with double rewards, which only take place during a holiday event. */
const DOUBLE_REWARD_ACTIVITY_IDS = [20, 32]

/** A timed event: an activity that takes place at a time of day on certain weekdays. */
export class TimingActivityTemplateInfo extends wireRecord({
  templateId: i32,
  level: u16,
  name: str,
  /** In seconds after midnight, like `endTime`. Both are included. */
  startTime: i32,
  endTime: i32,
  /** The description. */
  dec: str,
  /** The weekdays: 1 is Monday, 7 is Sunday. */
  day: numberList,
  /** The ids of the items that are shown as rewards. */
  award: numberList,
  /** Triggers that lead the player to the event. */
  triggers: triggerList,
  /** The name of the event's icon. */
  path: str,
}) {
  /** Always false: callers compare the times themselves. */
  isInTime(_time: number) {
    return false
  }
}

/** The calendar of timed events, sorted by start time. */
export class TimingActivityTemplateList extends TemplateList {
  readonly list: TimingActivityTemplateInfo[] = []
  readonly listDic = new Map<number, TimingActivityTemplateInfo>()
  todayList: TimingActivityTemplateInfo[] = []

  override parseItem() {
    const info = new TimingActivityTemplateInfo().readFrom(this._data)
    this.list.push(info)
    this.listDic.set(info.templateId, info)
  }

  override finishParse() {
    super.finishParse()
    this.list.sort((a, b) => a.startTime - b.startTime)
  }

  updateList() {
    const today = gameData.serverTime.getWeekDay()
    const hasDoubleRewards = gameData.holidayInfo.getDoubleIsShow() ?? false
    this.todayList = this.list.filter(
      ({ day, templateId }) =>
        day.includes(today) && (hasDoubleRewards || !DOUBLE_REWARD_ACTIVITY_IDS.includes(templateId)),
    )
  }

  getInfo(id: number) {
    return this.listDic.get(id)
  }
}
