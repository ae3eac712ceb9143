import { EventDispatcher } from '../../core/EventDispatcher'

/** God weapons, weapon soul and furnace. */
export class FurnaceInfo extends EventDispatcher {
  clearData() {}
}
