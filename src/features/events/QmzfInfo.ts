import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { qmzfOwnReply, qmzfRankReply, Told } from './eventMessages'

/** The boss whom all the people fight. */
export class QmzfInfo extends EventDispatcher {
  /** Who hurt him most comes first. */
  damageRankList: Told<typeof qmzfRankReply>['fighters'] = []
  selfInfo: Told<typeof qmzfOwnReply> | null = null

  updateRankInfo({ fighters }: Told<typeof qmzfRankReply>) {
    this.damageRankList = [...fighters].sort((one, other) => other.damage - one.damage)
    this.tell(EventNames.rankHurtUpdate)
  }

  updatePersonInfo(own: Told<typeof qmzfOwnReply>) {
    this.selfInfo = own
    this.tell(EventNames.self_hurtUpdate)
  }

  clear() {
    this.damageRankList = []
    this.selfInfo = null
  }
}
