import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { Told, tgpsReply } from './eventMessages'

/** The merchant run. */
export class TGPSInfo extends EventDispatcher {
  /** How much each player carries. */
  readonly infoList = new Map<number, number>()
  /** The own goods were handed in. */
  submitFlag = false

  updateInfo({ players }: Told<typeof tgpsReply>) {
    for (const { userId, goods } of players) this.infoList.set(userId, goods)
    this.tell(EventNames.war_tgps_info)
  }

  awardReturn() {
    this.tell(EventNames.war_tgps_award)
  }

  setSubmitFlag(flag: boolean) {
    this.submitFlag = flag
  }

  clear() {
    this.submitFlag = false
    this.infoList.clear()
  }
}
