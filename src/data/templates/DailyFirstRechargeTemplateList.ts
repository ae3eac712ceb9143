import { gameData } from '../../core/roots'
import { i8, i16, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { fileUnder } from '../fileUnder'
import { TemplateList } from './TemplateList'

/** A reward for paying a certain total (`condition`) on one day. */
export class DailyFirstRechargeTemplateInfo extends wireRecord({
  id: i16,
  condition: i16,
  times: i16,
  /** 1 is Monday, 7 Sunday. */
  weekDay: i8,
  isShowFlag: i8,
  awardList: itemList,
}) {}

/**
 * The rewards for the payments of a day. Each total has a list of rewards for each weekday. A player who reaches a
 * total on several Mondays, for example, gets that list's rewards one after the other, and from then on the last one
 * again.
 */
export class DailyFirstRechargeTemplateList extends TemplateList {
  /** By total (`condition`), then by weekday. */
  readonly list = new Map<number, Map<number, DailyFirstRechargeTemplateInfo[]>>()
  readonly conditionList: number[] = []

  override parseItem() {
    this.add(new DailyFirstRechargeTemplateInfo().readFrom(this._data))
  }

  add(info: DailyFirstRechargeTemplateInfo) {
    let weekDays = this.list.get(info.condition)
    if (!weekDays) {
      weekDays = new Map()
      this.list.set(info.condition, weekDays)
      this.conditionList.push(info.condition)
    }
    fileUnder(weekDays, info.weekDay, info)
  }

  /** The reward to show for a total: the one claimed today, or the next one if none is claimed yet. */
  getTemplate(condition: number) {
    const isTaken = gameData.dailyFirstRechargeInfo.todayRecord.includes(condition)
    return this.findTodaysAward(condition, isTaken ? 1 : 0)
  }

  /** The totals that have a reward today. */
  getConditionList() {
    return this.conditionList.filter(condition => this.findTodaysAward(condition))
  }

  getMaxCondition() {
    return Math.max(0, ...this.getConditionList())
  }

  /** The reward for reaching a total on a weekday for the first time, the second time (`times` is 2) and so on. */
  getAward(condition: number, weekDay: number, times: number) {
    const awards = this.list.get(condition)?.get(weekDay) ?? []
    return awards[Math.min(times, awards.length) - 1]
  }

  private findTodaysAward(condition: number, awardsBack = 0) {
    const weekDay = gameData.serverTime.getWeekDay()
    const index = this.conditionList.indexOf(condition)
    const times = gameData.dailyFirstRechargeInfo.getRecordTimes(weekDay, index) ?? 1
    return this.getAward(condition, weekDay, times - awardsBack)
  }
}
