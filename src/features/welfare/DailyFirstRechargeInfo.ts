import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import type { Claim } from '../../ui/common/showClaim'
import { dailyRechargeReply } from './openMessages'

/** The gifts for the first payments of each day. */
export class DailyFirstRechargeInfo extends EventDispatcher {
  /** By week day: which award each tier gives next, from 1 on. */
  readonly record = new Map<number, readonly number[]>()
  /** What the tiers that are claimed today ask for. */
  todayRecord: readonly number[] = []

  infoUpdate(input: ByteArray) {
    const { weekDays, claimed } = dailyRechargeReply.read(input)
    this.record.clear()
    for (const { day, counts } of weekDays) this.record.set(day, counts)
    this.todayRecord = claimed
    this.tell(EventNames.dailyRechargeInfoUpdate)
  }

  getRecordTimes(weekDay: number, conditionIndex: number) {
    return this.record.get(weekDay)?.[conditionIndex] ?? 1
  }

  /** Of the gift of a tier, by what it asks for. */
  getClaim(condition: number): Claim {
    if (gameData.selfPlayerInfo!.moneyInfo.getTodayRecharge() < condition) return 'closed'
    return this.todayRecord.includes(condition) ? 'taken' : 'ready'
  }

  clearData() {
    this.record.clear()
    this.todayRecord = []
  }
}
