import { EventDispatcher } from '../../core/EventDispatcher'

/** The clubs of the server. */
export class ClubList extends EventDispatcher {
  clearData() {}
}
