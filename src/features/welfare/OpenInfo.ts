import { EventDispatcher } from '../../core/EventDispatcher'
import type { ByteArray } from '../../net/ByteArray'
import type { OpenSelfInfo } from './OpenSelfInfo'
import { WaiXingChongjieInfo } from './WaiXingChongjieInfo'

/** The first days of a server. */
export class OpenInfo extends EventDispatcher {
  readonly waiXingChongJieInfo = new WaiXingChongjieInfo()

  /** Nothing for an activity in which the player has not begun. */
  getSelfInfoById(_id: number): OpenSelfInfo | undefined {
    return undefined
  }

  setLoginGiftInfo(_input: ByteArray) {}
  setOpenSelfInfo(_input: ByteArray) {}
  updateWaiXingChongJieInfo(_input: ByteArray) {}
  clearData() {
    this.waiXingChongJieInfo.clearData()
  }
}
