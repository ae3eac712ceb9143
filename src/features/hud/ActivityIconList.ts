import { EventDispatcher } from '../../core/EventDispatcher'
import type { ByteArray } from '../../net/ByteArray'

/** Events and offers whose icons come and go. */
export class ActivityIconList extends EventDispatcher {
  initActivityIcon(_input: ByteArray) {}
  initTimingIcon(_input: ByteArray) {}
  clearData() {}
}
