import { gameData } from '../../core/roots'

const NONE = -1

/** A condition that the player has to meet: items in his bag, a level and a point in time. */
export class ConditionCheck {
  id = 0
  type = 0
  /** Item ids and counts in turn. */
  needItems: readonly number[] | null = null
  /** -1 for any level. */
  needLevel = NONE
  /** Earliest server time in seconds, -1 for any time. */
  needTime = NONE
  /** `needMoneys` and `needCopys` are not checked. */
  needMoneys: readonly number[] | null = null
  needCopys: readonly number[] | null = null

  doCheck() {
    const { itemInfoList, selfPlayerInfo, serverTime } = gameData
    const items = this.needItems ?? []
    for (let i = 0; i < items.length; i += 2) {
      if (itemInfoList.getCountByTempId(items[i]!) < (items[i + 1] ?? 0)) return false
    }
    return (selfPlayerInfo?.level ?? 0) >= this.needLevel && serverTime.getSystemTimeSec() >= this.needTime
  }
}
