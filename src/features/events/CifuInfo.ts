import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { blessingReply, MessageContent, openEnvelopeReply } from './eventMessages'

/** Blessings (赐福): one player gives red envelopes to all players. */
export class CifuInfo extends EventDispatcher {
  initState({ kind }: MessageContent<typeof blessingReply>) {
    this.tell(EventNames.war_cifu_state, kind)
  }

  initGet({ result }: MessageContent<typeof openEnvelopeReply>) {
    this.tell(EventNames.war_cifu_get, result)
  }
}
