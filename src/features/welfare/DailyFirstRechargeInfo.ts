import { EventDispatcher } from '../../core/EventDispatcher'
import type { ByteArray } from '../../net/ByteArray'

/** The gifts for the first payment of each day. */
export class DailyFirstRechargeInfo extends EventDispatcher {
  todayRecord: readonly number[] = []

  infoUpdate(_input: ByteArray) {}

  getRecordTimes(_weekDay: number, _conditionIndex: number) {
    return 1
  }

  clearData() {}
}
