import { gameData } from '../../core/roots'

/** The value of a level or time that is not required. */
const NOT_REQUIRED = -1

/** What a player needs before he can do something: items in his bags, a level, and that a point in time has passed. */
export class ConditionCheck {
  id = 0
  type = 0
  /** Pairs of an item id and a count, in one flat list. */
  needItems: readonly number[] | null = null
  needLevel = NOT_REQUIRED
  /** The condition is met from this time on, in seconds of the server's clock. */
  needTime = NOT_REQUIRED
  // Nothing checks the next two conditions.
  needMoneys: readonly number[] | null = null
  needCopys: readonly number[] | null = null

  doCheck() {
    const hasLevel = (gameData.selfPlayerInfo?.level ?? 0) >= this.needLevel
    const isTime = gameData.serverTime.getSystemTimeSec() >= this.needTime
    return hasLevel && isTime && this.hasItems()
  }

  private hasItems() {
    const items = this.needItems ?? []
    for (let i = 0; i < items.length; i += 2) {
      const id = items[i]!
      const count = items[i + 1] ?? 0
      if (gameData.itemInfoList.getCountByTempId(id) < count) return false
    }
    return true
  }
}
