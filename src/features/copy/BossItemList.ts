import { EventDispatcher } from '../../core/EventDispatcher'

/** How the bosses stand. */
export class BossItemList extends EventDispatcher {
  clearData() {}
}
