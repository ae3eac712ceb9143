import { EventDispatcher } from '../../core/EventDispatcher'
import type { ByteArray } from '../../net/ByteArray'

/** What the player is given, day by day. */
export class WelfareInfo extends EventDispatcher {
  setLuckyTreasureInfo(_input: ByteArray) {}
  setLuckyTreasurePickInfo(_input: ByteArray) {}
  clearData() {}
}
