import { EventDispatcher } from '../../core/EventDispatcher'
import type { ByteArray } from '../../net/ByteArray'

/** Marriage and sworn brotherhood of the own player. */
export class MarryOathInfo extends EventDispatcher {
  /** The spouse; 0 without one. */
  marryId = 0
  /** The kinds of the two bonds; 0 without one. */
  marryType = 0
  oathType = 0

  marryInfoUpate(_input: ByteArray) {}
  oathInfoUpdate(_input: ByteArray) {}
  brotherInfoUpdate(_input: ByteArray) {}
  clearData() {}
}
