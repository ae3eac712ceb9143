import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { MessageContent, merchantsReply } from './eventMessages'

/** The merchant run (天宫跑商): players carry goods to a goal, and rob each other. */
export class TGPSInfo extends EventDispatcher {
  /** How many goods each player carries, by user id. */
  readonly infoList = new Map<number, number>()
  /** Whether the player has delivered his goods. */
  submitFlag = false

  updateInfo({ players }: MessageContent<typeof merchantsReply>) {
    for (const { userId, goods } of players) this.infoList.set(userId, goods)
    this.tell(EventNames.war_tgps_info)
  }

  /** Called when the server has accepted the goods. */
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
