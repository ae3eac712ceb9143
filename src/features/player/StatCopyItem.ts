import type { ByteArray } from '../../net/ByteArray'
import { i32, wireRecord } from '../../net/wire'

/** How often the own player was in a copy, and how far he got. */
export class StatCopyItem extends wireRecord({
  currentEnterCount: i32,
  /** When entries come back, in seconds of the server's clock. */
  lastRevertTime: i32,
  maxMission: i32,
  todayMaxMission: i32,
}) {
  copyId = 0
  /** -1 until the server sends one; it comes apart from the others. */
  resetNum = -1

  init(copyId: number, data: ByteArray) {
    this.copyId = copyId
    this.readFrom(data)
    const { currentEnterCount, lastRevertTime, maxMission, todayMaxMission } = this
    console.log('#StatCopyItem', copyId, currentEnterCount, lastRevertTime, maxMission, todayMaxMission)
  }
}
