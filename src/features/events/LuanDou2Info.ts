import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { LuanDou2RankInfo, luanDou2Reply, Told } from './eventMessages'

/** The melee in which everybody has some lives. */
export class LuanDou2Info extends EventDispatcher {
  /** The best first. Who has left stays among them. */
  list: readonly LuanDou2RankInfo[] = []
  selfInfo: LuanDou2RankInfo | null = null

  /** Who is not named stays as he was. */
  init({ players, self }: Told<typeof luanDou2Reply>) {
    const rows = new Map([...this.list, ...players].map(row => [row.userId, row]))
    this.list = [...rows.values()].sort(
      (one, other) => other.score - one.score || other.online - one.online || other.sign - one.sign,
    )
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
