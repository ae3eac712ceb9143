import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { MessageContent, peoplesBossOwnReply, peoplesBossRankReply } from './eventMessages'

/** The people's boss (全民征伐), which all players fight together. */
export class QmzfInfo extends EventDispatcher {
  /** Sorted by damage, highest first. */
  damageRankList: MessageContent<typeof peoplesBossRankReply>['fighters'] = []
  selfInfo: MessageContent<typeof peoplesBossOwnReply> | null = null

  updateRankInfo({ fighters }: MessageContent<typeof peoplesBossRankReply>) {
    this.damageRankList = [...fighters].sort((one, other) => other.damage - one.damage)
    this.tell(EventNames.rankHurtUpdate)
  }

  updatePersonInfo(own: MessageContent<typeof peoplesBossOwnReply>) {
    this.selfInfo = own
    this.tell(EventNames.self_hurtUpdate)
  }

  clear() {
    this.damageRankList = []
    this.selfInfo = null
  }
}
