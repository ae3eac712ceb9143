import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type {
  MessageContent,
  WuShenHurtRankInfo,
  WuShenRankInfo,
  warGodsCountReply,
  warGodsLayerReply,
  warGodsRankReply,
  warGodsTrialReply,
} from './eventMessages'

/** The war of gods (武神争霸): a trial, and three layers above it. */
export class WuShenInfo extends EventDispatcher {
  /** The current layer: 1 is the trial, 4 is heaven, the highest. */
  currentMission = 0
  /** The players in the layer, sorted by score. */
  list: readonly WuShenRankInfo[] = []
  /** The latest row of each player by user id, also if he has left. The name tags on the map show its score. */
  readonly itemList = new Map<number, WuShenRankInfo>()
  selfInfo: WuShenRankInfo | null = null
  nums = 0

  // The player's score in the trial, and the ids of the awards claimed for it
  selfHurt = 0
  hasAwardList: readonly number[] = []
  /** The number of players by layer. */
  readonly hasNumsList = new Map<number, number>()

  // The layer whose ranking the player looks at: its best players by place, and the number of players
  rankInfoList: ReadonlyMap<number, WuShenHurtRankInfo> = new Map()
  currentRoomNums = 0

  init({ currentMission, players, self }: MessageContent<typeof warGodsLayerReply>) {
    this.currentMission = currentMission
    const rows = new Map([...this.list, ...players].map(row => [row.userId, row]))
    for (const row of players) {
      // The new row of a player who has left has no score, so his old row is kept.
      if (row.online === 1 || !this.itemList.has(row.userId)) this.itemList.set(row.userId, row)
    }
    this.list = [...rows.values()]
      .filter(({ online }) => online === 1)
      .sort((one, other) => other.score - one.score || other.fight - one.fight)
    this.selfInfo = self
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

  setNums({ nums }: MessageContent<typeof warGodsCountReply>) {
    this.nums = nums
    this.tell(EventNames.war_wushen_enterCount)
  }

  getInfo(userId: number) {
    return this.list.find(row => row.userId === userId)
  }

  /** Forgets the players of the layer that the player leaves. */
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
