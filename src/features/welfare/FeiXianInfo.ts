import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { list, num64, record, u8, wireRecord } from '../../net/wire'

/** Progress by goal type, and what was claimed since the last time. */
export class FeiXianUpdate extends wireRecord({
  conditions: list(u8, record(wireRecord({ type: u8, count: num64 }))),
  days: list(u8, u8),
  types: list(u8, u8),
}) {}

/** How far the player has come with the goals of the first week. */
export class FeiXianInfo extends EventDispatcher {
  /** Progress by goal type. */
  readonly conditionList = new Map<number, number>()
  /** The days whose page award is claimed. */
  readonly viewGetAward = new Set<number>()
  /** The goal types whose award is claimed. */
  readonly itemGetAward = new Set<number>()

  setData(data: ByteArray) {
    const { conditions, days, types } = new FeiXianUpdate().readFrom(data)
    for (const { type, count } of conditions) this.conditionList.set(type, count)
    for (const day of days) this.viewGetAward.add(day)
    for (const type of types) this.itemGetAward.add(type)
    this.tell(EventNames.playerInfo_feiXianInfo_Update)
  }

  clearData() {
    this.conditionList.clear()
    this.viewGetAward.clear()
    this.itemGetAward.clear()
  }
}
