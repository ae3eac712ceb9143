import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { demonHuntExperienceReply, demonHuntOffersReply, MessageContent } from './eventMessages'

/** The demon hunt (天宫猎魔), in which souls can be exchanged for treasures. */
export class LieMoInfo extends EventDispatcher {
  /** How often the player has refreshed the offers. */
  hasRefreshCount = 0
  exp = 0
  /** The ids of the current offers. */
  tempIdList: readonly number[] = []

  infoUpdate({ refreshes, offerIds }: MessageContent<typeof demonHuntOffersReply>) {
    this.hasRefreshCount = refreshes
    this.tempIdList = offerIds
    this.tell(EventNames.leiMo_infoUpdate)
  }

  expUpdate({ exp }: MessageContent<typeof demonHuntExperienceReply>) {
    this.exp = exp
    this.tell(EventNames.leiMo_expUpdate)
  }

  clear() {
    this.hasRefreshCount = this.exp = 0
    this.tempIdList = []
  }
}
