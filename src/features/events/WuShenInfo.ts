import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type {
  Told,
  WuShenHurtRankInfo,
  WuShenRankInfo,
  wuShenCountReply,
  wuShenHurtReply,
  wuShenReply,
  wuShenRoomReply,
} from './eventMessages'

/** The war of gods: a trial, and three layers above it. */
export class WuShenInfo extends EventDispatcher {
  /** The present layer: 1 is the trial, 4 heaven. */
  currentMission = 0
  /** Who is in the layer, the best first. */
  list: readonly WuShenRankInfo[] = []
  /** The last that was heard of everybody, also of who has left: names on the map show the swords. */
  readonly itemList = new Map<number, WuShenRankInfo>()
  selfInfo: WuShenRankInfo | null = null
  nums = 0

  /** What was won in the trial, and the awards that were taken for it. */
  selfHurt = 0
  hasAwardList: readonly number[] = []
  /** How many are in each layer. */
  readonly hasNumsList = new Map<number, number>()

  /** The layer that the player looks into: the best by place, and how many are there. */
  rankInfoList: ReadonlyMap<number, WuShenHurtRankInfo> = new Map()
  currentRoomNums = 0

  init({ currentMission, players, self }: Told<typeof wuShenReply>) {
    this.currentMission = currentMission
    const rows = new Map([...this.list, ...players].map(row => [row.userId, row]))
    for (const row of players) {
      // Of who has left only that is told: his name keeps what it showed.
      if (row.online === 1 || !this.itemList.has(row.userId)) this.itemList.set(row.userId, row)
    }
    this.list = [...rows.values()]
      .filter(({ online }) => online === 1)
      .sort((one, other) => other.score - one.score || other.fight - one.fight)
    this.selfInfo = self
    this.tell(EventNames.war_wushen_info)
  }

  setHurtInfo({ selfHurt, layers, awardIds }: Told<typeof wuShenHurtReply>) {
    this.selfHurt = selfHurt
    this.hasAwardList = awardIds
    for (const { layer, players } of layers) this.hasNumsList.set(layer, players)
    this.tell(EventNames.war_wushen_hurtInfo)
  }

  setRankInfo({ players, best }: Told<typeof wuShenRoomReply>) {
    this.currentRoomNums = players
    this.rankInfoList = new Map(best.map((row, i) => [i + 1, row]))
    this.tell(EventNames.war_wushen_rankInfo)
  }

  setNums({ nums }: Told<typeof wuShenCountReply>) {
    this.nums = nums
    this.tell(EventNames.war_wushen_enterCount)
  }

  getInfo(userId: number) {
    return this.list.find(row => row.userId === userId)
  }

  /** The next layer begins without anybody. */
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
