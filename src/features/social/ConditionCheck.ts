import { gameData } from '../../core/roots'

const NONE = -1

/** What a player needs for something: things in his bag, a level, and that its time has come. */
export class ConditionCheck {
  id = 0
  type = 0
  /** An item and how many of it, again and again. */
  needItems: readonly number[] | null = null
  /** -1 for any. */
  needLevel = NONE
  /** In seconds of the server's clock; -1 for any time. */
  needTime = NONE
  /** Carried along, and not looked at. */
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
