import { EventDispatcher } from '../../core/EventDispatcher'
import type { ByteArray } from '../../net/ByteArray'

/** The first days of a server. */
export class OpenInfo extends EventDispatcher {
  setLoginGiftInfo(_input: ByteArray) {}
  setOpenSelfInfo(_input: ByteArray) {}
  updateWaiXingChongJieInfo(_input: ByteArray) {}
  clearData() {}
}
