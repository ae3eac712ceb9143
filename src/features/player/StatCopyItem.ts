import type { ByteArray } from '../../net/ByteArray'
import { i32, wireRecord } from '../../net/wire'

/** How often the local player entered a copy, and how far he got in it. */
export class StatCopyItem extends wireRecord({
  currentEnterCount: i32,
  /** When used entries are restored, in server seconds. */
  lastRevertTime: i32,
  /** The highest mission that the player has ever reached. */
  maxMission: i32,
  todayMaxMission: i32,
}) {
  copyId = 0
  /** How many resets are left; -1 until the server has sent it in a message of its own. */
  resetNum = -1

  init(copyId: number, data: ByteArray) {
    this.copyId = copyId
    this.readFrom(data)
    const { currentEnterCount, lastRevertTime, maxMission, todayMaxMission } = this
    console.log('#StatCopyItem', copyId, currentEnterCount, lastRevertTime, maxMission, todayMaxMission)
  }
}
