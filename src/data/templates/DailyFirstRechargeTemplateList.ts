import { gameData } from '../../core/roots'
import { i8, i16, wireRecord } from '../../net/wire'
import { itemList } from '../compactTexts'
import { fileUnder } from '../fileUnder'
import { TemplateList } from './TemplateList'

/** The award for paying so much on one day. */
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
 * The awards of a day's first payments. Meeting a condition again on the same week day gives its next award, and the
 * last one from then on.
 */
export class DailyFirstRechargeTemplateList extends TemplateList {
  /** By condition, then by week day. */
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

  /** The award to show for a condition: the one taken today, else the next. */
  getTemplate(condition: number) {
    const isTaken = gameData.dailyFirstRechargeInfo.todayRecord.includes(condition)
    return this.findAward(condition, isTaken ? 1 : 0)
  }

  /** The conditions that still have an award today. */
  getConditionList() {
    return this.conditionList.filter(condition => this.findAward(condition))
  }

  getMaxCondition() {
    return Math.max(0, ...this.getConditionList())
  }

  /** For who meets the condition on that week day for so many times. */
  getAward(condition: number, weekDay: number, times: number) {
    const awards = this.list.get(condition)?.get(weekDay) ?? []
    return awards[Math.min(times, awards.length) - 1]
  }

  private findAward(condition: number, stepsBack = 0) {
    const weekDay = gameData.serverTime.getWeekDay()
    const index = this.conditionList.indexOf(condition)
    const times = gameData.dailyFirstRechargeInfo.getRecordTimes(weekDay, index) ?? 1
    return this.getAward(condition, weekDay, times - stepsBack)
  }
}
