import { EventDispatcher } from '../../core/EventDispatcher'
import { gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import type { ClaimState } from '../../ui/common/showClaim'
import { dailyRechargeReply } from './openMessages'

/** The daily recharge gifts (每日首充): a tier is reached when the player has paid enough today. */
export class DailyFirstRechargeInfo extends EventDispatcher {
  /**
   * For each weekday, which reward every recharge tier brings next: 1 is the first. It rises by 1 when the player claims
   * the tier on that weekday.
   */
  readonly record = new Map<number, readonly number[]>()
  /** The recharge tiers that are claimed today, each as the payment that it requires. */
  todayRecord: readonly number[] = []

  infoUpdate(input: ByteArray) {
    const { weekDays, claimed } = dailyRechargeReply.read(input)
    this.record.clear()
    for (const { day, counts } of weekDays) this.record.set(day, counts)
    this.todayRecord = claimed
    this.tell(EventNames.dailyRechargeInfoUpdate)
  }

  /** Which reward a recharge tier brings next on a weekday: 1 is the first. */
  getRecordTimes(weekDay: number, conditionIndex: number) {
    return this.record.get(weekDay)?.[conditionIndex] ?? 1
  }

  /**
   * Whether a recharge tier's gift can be claimed. `condition` is the payment that the tier requires, in tenths of a
   * yuan.
   */
  getClaimState(condition: number): ClaimState {
    if (gameData.selfPlayerInfo!.moneyInfo.getTodayRecharge() < condition) return 'unearned'
    return this.todayRecord.includes(condition) ? 'claimed' : 'ready'
  }

  clearData() {
    this.record.clear()
    this.todayRecord = []
  }
}
