import { gameData } from '../../core/roots'
import { i8, i16, wireRecord } from '../../net/wire'
import { addToList } from '../addToList'
import { itemList } from '../compactTexts'
import { TemplateList } from './TemplateList'

/** A reward for paying a certain total on one day. */
export class DailyFirstRechargeTemplateInfo extends wireRecord({
  id: i16,
  /** The total, in tenths of a yuan. */
  condition: i16,
  times: i16, // unused: the order of the rows counts instead
  /** 1 is Monday, 7 Sunday. */
  weekDay: i8,
  /** 1 if the reward is marked as rare. */
  isShowFlag: i8,
  awardList: itemList,
}) {}

/**
 * The rewards for the payments of a day. Each total has a list of rewards for each weekday. A player who reaches a
 * total on several Mondays gets the rewards of its Monday list one after the other, and then the last one every time.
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
    addToList(weekDays, info.weekDay, info)
  }

  /** The reward to show for a total: the one claimed today, or the next one if none is claimed yet. */
  getTemplate(condition: number) {
    const isTaken = gameData.dailyFirstRechargeInfo.todayRecord.includes(condition)
    const nextTimes = this.getNextRewardNumber(condition)
    return this.getAward(condition, gameData.serverTime.getWeekDay(), isTaken ? nextTimes - 1 : nextTimes)
  }

  /** The totals that have a reward today. */
  getConditionList() {
    const today = gameData.serverTime.getWeekDay()
    return this.conditionList.filter(condition =>
      this.getAward(condition, today, this.getNextRewardNumber(condition)),
    )
  }

  getMaxCondition() {
    return Math.max(0, ...this.getConditionList())
  }

  /** The reward for reaching a total on a weekday for the first time, the second time (`times` is 2) and so on. */
  getAward(condition: number, weekDay: number, times: number) {
    const awards = this.list.get(condition)?.get(weekDay) ?? []
    return awards[Math.min(times, awards.length) - 1]
  }

  /** Which reward of today's list a total brings next: 1 is the first. */
  private getNextRewardNumber(condition: number) {
    const index = this.conditionList.indexOf(condition)
    return gameData.dailyFirstRechargeInfo.getRecordTimes(gameData.serverTime.getWeekDay(), index) ?? 1
  }
}
