import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { LuanDou2RankInfo, MessageContent, meleeReply } from './eventMessages'
import { mergeRows } from './mergeRows'

/** The melee of all against all (大乱斗), in which each player has a few lives. */
export class LuanDou2Info extends EventDispatcher {
  /** Sorted by score, highest first. Players who have left stay in the list. */
  list: readonly LuanDou2RankInfo[] = []
  selfInfo: LuanDou2RankInfo | null = null

  /** Players who are missing in the message keep their row. */
  init({ players, self }: MessageContent<typeof meleeReply>) {
    this.list = mergeRows(this.list, players).sort(compareRows)
    this.selfInfo = self
    this.tell(EventNames.war_luanDou2_info)
  }

  getInfo(userId: number) {
    return this.list.find(row => row.userId === userId)
  }

  clear() {
    this.list = []
    this.selfInfo = null
  }
}

/**
 * With the same score, players who are still there come first, and then those with more lives. The server orders the
 * others, so that the list agrees with the own rank below it.
 */
function compareRows(one: LuanDou2RankInfo, other: LuanDou2RankInfo) {
  return (
    other.score - one.score || other.online - one.online || other.sign - one.sign || one.rank - other.rank
  )
}
