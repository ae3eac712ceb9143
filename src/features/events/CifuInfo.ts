import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { cifuReply, cifuStateReply, Told } from './eventMessages'

/** The red envelopes with which somebody blesses everybody. */
export class CifuInfo extends EventDispatcher {
  initState({ kind }: Told<typeof cifuStateReply>) {
    this.tell(EventNames.war_cifu_state, kind)
  }

  initGet({ result }: Told<typeof cifuReply>) {
    this.tell(EventNames.war_cifu_get, result)
  }
}
