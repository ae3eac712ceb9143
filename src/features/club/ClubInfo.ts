import { EventDispatcher } from '../../core/EventDispatcher'

/** The own club. */
export class ClubInfo extends EventDispatcher {
  sendChangeBossState() {}
  clearData() {}
}
