import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import { goalsReply } from './openMessages'

/** How far the player has come with the goals of the first week. */
export class FeiXianInfo extends EventDispatcher {
  /** Progress by goal type. */
  readonly conditionList = new Map<number, number>()
  /** The days whose page award is claimed. */
  readonly viewGetAward = new Set<number>()
  /** The goal types whose award is claimed. */
  readonly itemGetAward = new Set<number>()

  setData(data: ByteArray) {
    const { conditions, days, types } = goalsReply.read(data)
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
