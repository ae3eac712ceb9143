import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { lieMoExpReply, lieMoReply, Told } from './eventMessages'

/** The demon hunt, and what is given for souls. */
export class LieMoInfo extends EventDispatcher {
  /** How often the offers were changed. */
  hasRefreshCount = 0
  exp = 0
  /** The offers on show. */
  tempIdList: readonly number[] = []

  infoUpdate({ refreshes, offerIds }: Told<typeof lieMoReply>) {
    this.hasRefreshCount = refreshes
    this.tempIdList = offerIds
    this.tell(EventNames.leiMo_infoUpdate)
  }

  expUpdate({ exp }: Told<typeof lieMoExpReply>) {
    this.exp = exp
    this.tell(EventNames.leiMo_expUpdate)
  }

  clear() {
    this.hasRefreshCount = this.exp = 0
    this.tempIdList = []
  }
}
