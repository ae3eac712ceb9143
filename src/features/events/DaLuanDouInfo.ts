import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { campMeleeRankReply, campMeleeReply, DaLuanDouRankInfo, MessageContent } from './eventMessages'

/** The melee of three camps (三界混战). */
export class DaLuanDouInfo extends EventDispatcher {
  selfRank = 0
  selfScore = 0
  /** Players and scores by the number of the camp, 1 to 3. */
  readonly camps = new Map<number, { players: number; score: number }>()
  /** The ranking by place. */
  rankList: ReadonlyMap<number, DaLuanDouRankInfo> = new Map()

  init({ selfRank, selfScore, camps }: MessageContent<typeof campMeleeReply>) {
    this.selfRank = selfRank
    this.selfScore = selfScore
    for (const { camp, players, score } of camps) this.camps.set(camp, { players, score })
    this.tell(EventNames.war_daluandou_info)
  }

  initRank({ ranks }: MessageContent<typeof campMeleeRankReply>) {
    this.rankList = new Map(ranks.map(row => [row.rank, row]))
    this.tell(EventNames.war_daluandou_rank)
  }

  clear() {
    this.selfRank = this.selfScore = 0
    this.camps.clear()
    this.rankList = new Map()
  }
}
