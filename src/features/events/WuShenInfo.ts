import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type {
  MessageContent,
  WuShenHurtRankInfo,
  WuShenRankInfo,
  warGodsEntriesReply,
  warGodsLayerReply,
  warGodsRankReply,
  warGodsTrialReply,
} from './eventMessages'
import { mergeRows } from './mergeRows'

/** The war of gods (武神争霸): a trial, and three layers above it. */
export class WuShenInfo extends EventDispatcher {
  /** The player's layer of the war of gods: 1 is the trial, 4 is heaven, the highest. */
  currentMission = 0
  /** The players in the same layer, sorted by score. */
  list: readonly WuShenRankInfo[] = []
  /** The latest row of each player by user id, also if he has left. The name tags on the map show its score. */
  readonly itemList = new Map<number, WuShenRankInfo>()
  selfInfo: WuShenRankInfo | null = null
  /** The server's count of entries into the war of gods. No panel shows it. */
  nums = 0

  /** The player's score in the trial. */
  selfHurt = 0
  /** The ids of the awards that the player has claimed in the trial. */
  hasAwardList: readonly number[] = []
  /** How many players are in each layer of the war of gods, by its number. */
  readonly hasNumsList = new Map<number, number>()

  // ---- the viewed layer, whose ranking the player has opened

  /** The best players of the layer whose ranking is open, by place. */
  rankInfoList: ReadonlyMap<number, WuShenHurtRankInfo> = new Map()
  /** How many players are in the layer whose ranking is open. */
  currentRoomNums = 0

  /** Players who are missing in the message keep their row. */
  init({ currentMission, players, self }: MessageContent<typeof warGodsLayerReply>) {
    this.currentMission = currentMission
    this.selfInfo = self
    for (const row of players) {
      // The new row of a player who has left has no score, so his old row is kept.
      if (isOnline(row) || !this.itemList.has(row.userId)) this.itemList.set(row.userId, row)
    }
    this.list = mergeRows(this.list, players).filter(isOnline).sort(compareRows)
    this.tell(EventNames.war_wushen_info)
  }

  setHurtInfo({ selfHurt, layers, awardIds }: MessageContent<typeof warGodsTrialReply>) {
    this.selfHurt = selfHurt
    this.hasAwardList = awardIds
    for (const { layer, players } of layers) this.hasNumsList.set(layer, players)
    this.tell(EventNames.war_wushen_hurtInfo)
  }

  setRankInfo({ players, best }: MessageContent<typeof warGodsRankReply>) {
    this.currentRoomNums = players
    this.rankInfoList = new Map(best.map((row, i) => [i + 1, row]))
    this.tell(EventNames.war_wushen_rankInfo)
  }

  setNums({ nums }: MessageContent<typeof warGodsEntriesReply>) {
    this.nums = nums
    this.tell(EventNames.war_wushen_enterCount)
  }

  getInfo(userId: number) {
    return this.list.find(row => row.userId === userId)
  }

  /** Called when the player leaves a layer of the war of gods. Forgets the players there. */
  changeLayerClear() {
    this.itemList.clear()
    this.list = []
    this.selfInfo = null
  }

  clear() {
    this.changeLayerClear()
    this.nums = this.selfHurt = this.currentMission = this.currentRoomNums = 0
    this.hasAwardList = []
    this.hasNumsList.clear()
    this.rankInfoList = new Map()
  }
}

const isOnline = ({ online }: WuShenRankInfo) => online === 1

/** With the same score, the player with more combat power comes first. */
function compareRows(one: WuShenRankInfo, other: WuShenRankInfo) {
  return other.score - one.score || other.fight - one.fight
}
