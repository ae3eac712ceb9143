import { gameData } from '../../core/roots'
import { i32, str, u16, wireRecord } from '../../net/wire'
import { numberList } from '../compactTexts'
import { triggerList } from '../TriggerInfo'
import { TemplateList } from './TemplateList'

/** The two activities that give double awards, and only while the holiday offers them. */
const DOUBLE_AWARD_IDS = [20, 32]

/** An activity that runs at its time of the day, on its week days. */
export class TimingActivityTemplateInfo extends wireRecord({
  templateId: i32,
  level: u16,
  name: str,
  /** Seconds after midnight, like the end; both belong to the activity. */
  startTime: i32,
  endTime: i32,
  dec: str,
  /** 1 is Monday, 7 Sunday. */
  day: numberList,
  award: numberList,
  triggers: triggerList,
  path: str,
}) {
  /** Those who ask for the running activities compare the window themselves. */
  isInTime(_time: number) {
    return false
  }
}

/** The calendar of timed activities, by their start. */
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
    const hasDouble = gameData.holidayInfo.getDoubleIsShow() ?? false
    this.todayList = this.list.filter(
      ({ day, templateId }) => day.includes(today) && (hasDouble || !DOUBLE_AWARD_IDS.includes(templateId)),
    )
  }

  getInfo(id: number) {
    return this.listDic.get(id)
  }
}
